import type { MessageItem } from '@/domain/messages/MessageItem'

/** What a payment's bubble needs of its message. */
export type PaymentMessage = Pick<
  MessageItem,
  'id' | 'content' | 'isMe' | 'senderAvatar' | 'isWalletUnconfirmed'
>
