import type { Message } from '@/domain/chatService/models/Message'
import { kindFacts, kindOfWire, type MessageItemType } from '@/domain/kinds/messageKinds'
import { isUnsent, type MessageItem } from '../MessageItem'
import { walletMessageId } from '../walletMessageKey'
import { remoteVideoAsset } from './videoAssets'

const LONGEST_WAIT_S = 15
const LARGEST_SKEW_S = 5

/** Recognised by their id alone: places and pictures look alike too easily. */
const neverMatched: readonly MessageItemType[] = ['text', 'image', 'gif', 'location']

/** The row under which the user's own message was shown, when the server gave it another id. */
export function findOptimisticRow(
  rows: readonly MessageItem[],
  message: Message,
): MessageItem | undefined {
  const kind = kindOfWire(message.type)
  const text = message.content.text ?? ''
  const own = rows.filter((row) => row.senderId === message.senderId)
  const recent = own.filter((row) => isRecent(row, message))

  if (kind === 'text') {
    return recent.find(
      (row) => row.status === 'sending' && row.type === 'text' && row.content === text,
    )
  }
  const walletId = kindFacts(kind).isWallet ? walletMessageId(text) : undefined
  const sameWallet = (row: MessageItem) =>
    row.type === kind && walletMessageId(row.content) === walletId
  const wallet = walletId === undefined ? undefined : own.find(sameWallet)
  if (wallet || neverMatched.includes(kind)) return wallet
  return recent.find(
    (row) => isUnsent(row) && row.type === kind && (kind !== 'video' || sameVideo(row, message)),
  )
}

function isRecent({ createdAt }: MessageItem, message: Message): boolean {
  const seconds = (from: number, to: number) => Math.trunc((to - from) / 1000)
  const age = seconds(createdAt.getTime(), Date.now())
  const skew = Math.abs(seconds(createdAt.getTime(), message.createdAt.getTime()))
  return age < LONGEST_WAIT_S && skew <= LARGEST_SKEW_S
}

function sameVideo({ mediaUrl }: MessageItem, message: Message): boolean {
  const address = remoteVideoAsset(mediaUrl)
  return address !== undefined && address === remoteVideoAsset(message.content.media?.url)
}
