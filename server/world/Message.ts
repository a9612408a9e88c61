export const MessageType = {
  text: 1,
  image: 2,
  video: 3,
  voice: 4,
  file: 5,
  location: 6,
  sticker: 8,
  contact: 10,
  call: 11,
  redPacket: 12,
  transfer: 13,
  system: 99,
} as const

export interface MessageContent {
  text?: string
  [part: string]: unknown
}

export interface Reaction {
  emoji: string
  userId: string
  createdAt: Date
}

export interface Message {
  id: number
  /** Made by the sending device; what everybody calls the message by. */
  msgId: string
  chatId: string
  /** Position in the chat, from 1. */
  seq: number
  /** Empty for system messages. */
  senderId: string
  type: number
  content: MessageContent
  /** Takes the place of content, reply and mentions when the message is encrypted. */
  e2ee?: Record<string, unknown> | undefined
  replyTo?: Record<string, unknown> | undefined
  mentions?: string[] | undefined
  /** Uploads that an encrypted message shows, since the server cannot read them. */
  mediaRefs?: string[] | undefined
  reactions: Reaction[]
  revokedBy?: string | undefined
  editedAt?: Date | undefined
  burnAfterRead: boolean
  burnAfterSeconds: number
  groupBuzz: boolean
  /** Somebody else was online to get it. */
  isDelivered: boolean
  createdAt: Date
}

export type MessageDraft = Pick<Message, 'senderId' | 'type' | 'content'> & Partial<Message>
