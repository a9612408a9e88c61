import type { ChatType } from '@/domain/kinds/ChatType'
import type { MessageItemType } from '@/domain/kinds/messageKinds'
import { chatTimeLabel } from './chatTimeLabel'
import { shownTime } from './shownTime'

export type ChatItemType = ChatType

type Derived = 'memberCount' | 'time' | 'lastActivity' | 'copyWith' | 'isWith'

type Given = Pick<ChatItem, 'id' | 'name' | 'type'> & Partial<Omit<ChatItem, Derived>>

type Changeable =
  | 'name'
  | 'avatar'
  | 'lastMessage'
  | 'lastMessageTime'
  | 'unreadCount'
  | 'isPinned'
  | 'isMuted'
  | 'lastMessageSender'
  | 'lastMessageType'
  | 'isSentByMe'
  | 'isRead'
  | 'description'
  | 'emojiAvatar'
  | 'nicknameColor'
  | 'premiumType'
  | 'lastMessageSeq'

const nobody: readonly string[] = []

/**
 * One row of the conversation list. Every change is a new row, and two rows are the same only when
 * they are one object: loads tell by that what has changed while they waited for the server.
 */
export class ChatItem {
  readonly id!: string
  readonly name!: string
  readonly type!: ChatItemType
  readonly avatar?: string
  /** The preview, in the user's language. */
  readonly lastMessage?: string
  readonly lastMessageTime?: Date
  readonly lastMessageSender?: string
  readonly lastMessageType?: MessageItemType
  /** 0 when the device does not know it. */
  readonly lastMessageSeq: number = 0
  readonly unreadCount: number = 0
  readonly isPinned: boolean = false
  readonly isMuted: boolean = false
  /** Other people's requests to join that wait for their review. */
  readonly pendingRequestCount: number = 0
  readonly hasPendingRequest: boolean = false
  /** My conversation with myself. */
  readonly isSelf: boolean = false
  /** The last message was written on this device. */
  readonly isSentByMe: boolean = false
  readonly isRead: boolean = false
  readonly memberIds: readonly string[] = nobody
  /** As the server counts; 0 when it has not. */
  readonly memberTotal: number = 0
  readonly description?: string
  readonly createdAt: Date = new Date()
  /** The other person of a private conversation, by number and by uuid; often only one is known. */
  readonly peerUserId?: string
  readonly peerUuid?: string
  readonly emojiAvatar?: string
  readonly nicknameColor?: string
  readonly premiumType?: string

  constructor(given: Given) {
    Object.assign(this, given)
  }

  get memberCount(): number {
    return this.memberTotal > 0 ? this.memberTotal : this.memberIds.length
  }

  /** How long ago something was written, in words. */
  get time(): string {
    return chatTimeLabel(shownTime(this.lastMessageTime))
  }

  /** When something was written last, in milliseconds since 1970; 0 when nothing was. */
  get lastActivity(): number {
    return this.lastMessageTime?.getTime() ?? 0
  }

  /** The row with these changes; one that is undefined keeps what the row has. */
  copyWith(changes: Partial<Pick<ChatItem, Changeable>>): ChatItem {
    const given = Object.entries(changes).filter(([, value]) => value !== undefined)
    return new ChatItem({ ...this, ...Object.fromEntries(given) })
  }

  /** Whether this is the private conversation with that person, named by either id. */
  isWith(peerId: string): boolean {
    return this.type === 'private' && (this.peerUserId === peerId || this.peerUuid === peerId)
  }
}
