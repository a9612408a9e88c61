import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { addNewMessage } from '../list/addNewMessage'
import type { MessageList } from '../list/MessageList'

/** The card joins the list when the server has taken it; false when it has not. */
export async function sendIdentityCard(
  list: MessageList,
  contact: ContactCardInfo,
): Promise<boolean> {
  const guard = list.loads.next()
  const { code, data } = await list.parts.chats.sendMessage(
    list.chatId,
    { contact },
    messageKinds.contact.wire,
    { msgId: crypto.randomUUID() },
  )
  if (code !== 0 || data?.chatId !== list.chatId) return false
  if (!guard.stale) addNewMessage(list, data)
  return true
}
