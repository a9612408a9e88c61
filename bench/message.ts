import { MessageModel } from '../src/domain/storage/models/MessageModel'

export const CHAT = 'b7a51d0e-52a4-4a53-8a0c-7c1f0b8f3c11'

/** The messages of a conversation as they come: short ones, in two languages. */
export function message(index: number): MessageModel {
  const isOutgoing = index % 3 === 0
  return new MessageModel({
    id: crypto.randomUUID(),
    chatId: CHAT,
    senderId: isOutgoing ? 'a4f9e6f2-0b5c-4e0e-9a53-51d4f9a1b0aa' : CHAT,
    senderName: isOutgoing ? 'Ann' : '小明',
    senderAvatar: '/uploads/avatars/4f9e6f20b5c.jpg',
    content:
      index % 2 === 0 ? `See you at ${index % 24}:00, by the river` : `明天${index}点见，好吗？`,
    seq: index + 1,
    isOutgoing,
    status: 'read',
    isRead: true,
    createdAt: new Date(1_700_000_000_000 + index * 60_000),
  })
}
