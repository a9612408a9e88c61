import { useWatch } from '@/core/container/react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { accountProvider } from '@/domain/session/authServiceProvider'
import {
  redPacketStatusProvider,
  transferStatusProvider,
} from '@/domain/wallet/paymentStatusProviders'
import { redPacketFromJson } from '@/domain/wallet/RedPacketInfo'
import { readPayment } from '@/domain/wallet/readPayment'
import { transferFromJson } from '@/domain/wallet/TransferInfo'

/** What a payment's bubble needs of its message. */
export type PaymentMessage = Pick<
  MessageItem,
  'id' | 'chatId' | 'content' | 'isMe' | 'senderId' | 'senderAvatar' | 'isWalletUnconfirmed'
>

/** The red packet of a message; undefined as long as nothing certain is known of it. */
export function useRedPacket(message: PaymentMessage) {
  const account = useWatch(accountProvider)
  const sent = readPayment(message.content, redPacketFromJson)
  const id = sent?.id || message.id
  const known = useWatch(redPacketStatusProvider(id))
  const isFromElsewhere = Boolean(sent?.chatId) && sent?.chatId !== message.chatId
  const packet = certain(message, known, isFromElsewhere ? undefined : sent)
  // Whoever passes one on has not paid for it.
  const isMine = isFromElsewhere ? packet?.senderId === account : message.isMe
  return { id, packet, isMine }
}

/** The transfer of a message; undefined as long as nothing certain is known of it. */
export function useTransfer(message: PaymentMessage) {
  const account = useWatch(accountProvider)
  const sent = readPayment(message.content, transferFromJson)
  const id = sent?.id || message.id
  const known = useWatch(transferStatusProvider(id))
  const isForOthers = sent?.receiverId && ![sent.senderId, sent.receiverId].includes(account)
  const transfer = certain(message, known, isForOthers ? undefined : sent)
  const isMine = message.isMe && transfer?.receiverId !== account
  return { id, transfer, isMine }
}

/**
 * Anybody can type what looks like a payment, also with the id of a real one that somebody else has
 * made. Of what was passed on to people whom it is not for, only the server's word counts.
 */
function certain<T extends { senderId: string }>(
  { isWalletUnconfirmed, senderId }: PaymentMessage,
  known: T | undefined,
  sent: T | undefined,
): T | undefined {
  if (!isWalletUnconfirmed) return known ?? sent
  return known?.senderId === senderId ? known : undefined
}
