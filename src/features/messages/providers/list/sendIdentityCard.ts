import type { ContactCardInfo } from '../../../../core/services/chat/models/ContactCardInfo'
import { WireType } from '../../../../core/services/chat/models/WireType'
import { addNewMessage } from './addNewMessage'
import type { MessageList } from './MessageList'

/** The card joins the list when the server has taken it; false when it has not. */
export async function sendIdentityCard(
  list: MessageList,
  contact: ContactCardInfo,
): Promise<boolean> {
  const guard = list.loads.next()
  const { code, data } = await list.parts.chats.sendMessage(
    list.chatId,
    { contact },
    WireType.contact,
    { msgId: crypto.randomUUID() },
  )
  if (code !== 0 || data?.chatId !== list.chatId) return false
  if (!guard.stale) addNewMessage(list, data)
  return true
}
