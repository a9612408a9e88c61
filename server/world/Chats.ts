import { randomBytes, randomUUID } from 'node:crypto'
import { type Chat, ChatType, defaultChatRules, type Member, Role } from './Chat'
import type { Message, MessageDraft } from './Message'

export type NewChat = Pick<Chat, 'type'> &
  Partial<Omit<Chat, 'members' | 'rules'>> & { rules?: Partial<Chat['rules']> }

export class Chats {
  private readonly byId = new Map<string, Chat>()
  private readonly idsByUser = new Map<string, Set<string>>()
  private nextMessageId = 500_001

  add({ rules, ...given }: NewChat): Chat {
    const chat: Chat = {
      id: randomUUID(),
      isSelf: false,
      inviteCode: randomBytes(9).toString('base64url'),
      createdAt: new Date(),
      rules: { ...defaultChatRules, ...rules },
      members: new Map(),
      messages: [],
      messagesById: new Map(),
      announcements: [],
      joinRequests: [],
      pins: [],
      ...given,
    }
    this.byId.set(chat.id, chat)
    return chat
  }

  remove(chat: Chat) {
    for (const userId of [...chat.members.keys()]) this.leave(chat, userId)
    this.byId.delete(chat.id)
  }

  get(id: string): Chat | undefined {
    return this.byId.get(id)
  }

  withInviteCode(code: string): Chat | undefined {
    return this.all().find((chat) => chat.type !== ChatType.private && chat.inviteCode === code)
  }

  all(): Chat[] {
    return [...this.byId.values()]
  }

  ofUser(userId: string): Chat[] {
    return [...(this.idsByUser.get(userId) ?? [])].map((id) => this.byId.get(id)!)
  }

  privateChat(userId: string, peerId: string): Chat | undefined {
    const isMeant = (chat: Chat) =>
      chat.type === ChatType.private &&
      chat.isSelf === (userId === peerId) &&
      chat.members.has(peerId)
    return this.ofUser(userId).find(isMeant)
  }

  /** The chat of two people, made if there is none. */
  between(a: string, b: string): Chat {
    const chat = this.privateChat(a, b) ?? this.add({ type: ChatType.private })
    for (const userId of [a, b]) this.join(chat, userId)
    return chat
  }

  join(chat: Chat, userId: string, role: Role = Role.member): Member {
    const known = chat.members.get(userId)
    if (known) return known
    const member: Member = {
      userId,
      role,
      groupNickname: '',
      joinedAt: new Date(),
      isPinned: false,
      isMuted: false,
      isHidden: false,
      isMarkedUnread: false,
      readSeq: chat.messages.length,
      clearedSeq: 0,
      deletedMessages: new Set(),
    }
    chat.members.set(userId, member)
    this.idsByUser.set(userId, (this.idsByUser.get(userId) ?? new Set()).add(chat.id))
    return member
  }

  leave(chat: Chat, userId: string) {
    chat.members.delete(userId)
    this.idsByUser.get(userId)?.delete(chat.id)
  }

  /** Stores a message under the next number of its chat. */
  write(chat: Chat, draft: MessageDraft): Message {
    const message: Message = {
      msgId: randomUUID(),
      reactions: [],
      burnAfterRead: false,
      burnAfterSeconds: 0,
      groupBuzz: false,
      isDelivered: false,
      createdAt: new Date(),
      ...draft,
      id: this.nextMessageId++,
      chatId: chat.id,
      seq: chat.messages.length + 1,
    }
    chat.messages.push(message)
    chat.messagesById.set(message.msgId, message)
    return message
  }
}
