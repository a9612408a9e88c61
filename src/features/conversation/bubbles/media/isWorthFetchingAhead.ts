import { PrivateMedia } from '@/domain/media/PrivateMedia'
import { isBrowsable } from '@/domain/messages/isBrowsable'
import type { MessageItem } from '@/domain/messages/MessageItem'

const FEW_BYTES = 6 * 1024 * 1024
/** Milliseconds. */
const SHORT = 30_000

/** Whether a video is small or short enough to be fetched before anybody asks for it. */
export function isWorthFetchingAhead(message: MessageItem): boolean {
  const { isMe, mediaUrl = '', mediaSize = 0, duration = 0 } = message
  if (isMe || !isBrowsable(message) || mediaSize <= 0) return false
  if (mediaSize > FEW_BYTES && (duration < 1 || duration > SHORT)) return false
  return (
    PrivateMedia.protected(mediaUrl) &&
    PrivateMedia.uri(mediaUrl).pathname.startsWith('/uploads/videos/')
  )
}
