import type { Chat } from './Chat'
import type { Message } from './Message'
import { userLook } from './userView'
import type { World } from './World'

/** The message object of the API and of the socket's frames. */
export function messageView(world: World, chat: Chat, message: Message) {
  const sender = world.users.get(message.senderId)
  const groupNickname = chat.members.get(message.senderId)?.groupNickname
  const look = userLook(sender)
  return {
    id: message.id,
    msg_id: message.msgId,
    chat_id: message.chatId,
    seq: message.seq,
    sender_id: message.senderId,
    sender_name: groupNickname || sender?.nickname || '',
    sender_avatar: sender?.avatar ?? null,
    sender_nickname_color: look.nickname_color,
    sender_premium_type: look.premium_type,
    sender_emoji_avatar: look.emoji_avatar,
    type: message.type,
    ...body(message),
    reactions: message.reactions.map((reaction) => ({
      emoji: reaction.emoji,
      user_id: reaction.userId,
      user_name: world.users.get(reaction.userId)?.nickname ?? '',
      created_at: reaction.createdAt.toISOString(),
    })),
    status: deliveryStatus(chat, message),
    is_revoked: message.revokedBy !== undefined,
    revoked_by: message.revokedBy ?? null,
    is_edited: message.editedAt !== undefined,
    edited_at: message.editedAt?.toISOString() ?? null,
    burn_after_read: message.burnAfterRead,
    burn_after_seconds: message.burnAfterSeconds,
    group_buzz: message.groupBuzz,
    created_at: message.createdAt.toISOString(),
  }
}

function body(message: Message) {
  if (message.revokedBy !== undefined) return { content: {} }
  if (message.e2ee) return { e2ee: message.e2ee }
  return {
    content: message.content,
    ...(message.replyTo && { reply_to: message.replyTo }),
    ...(message.mentions && { mentions: message.mentions }),
  }
}

/** 1 sent, 2 delivered, 3 read by somebody else. */
function deliveryStatus(chat: Chat, message: Message): number {
  for (const member of chat.members.values()) {
    if (member.userId !== message.senderId && member.readSeq >= message.seq) return 3
  }
  return message.isDelivered ? 2 : 1
}
