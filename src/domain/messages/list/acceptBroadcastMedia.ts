import type { Message } from '@/domain/chatService/models/Message'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { addNewMessage } from './addNewMessage'
import type { MessageList } from './MessageList'

export async function acceptBroadcastMedia(list: MessageList, message: Message): Promise<void> {
  const isMedia =
    message.type === messageKinds.image.wire || message.type === messageKinds.video.wire
  const isMine = message.chatId === list.chatId && message.senderId === list.userId
  if (!isMedia || !isMine) return
  await list.hidden.load()
  addNewMessage(list, message)
}
