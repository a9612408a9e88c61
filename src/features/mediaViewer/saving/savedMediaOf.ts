import type { MessageItem } from '@/domain/messages/MessageItem'

/** What of a message goes into the album. */
export function savedMediaOf({ type, mediaUrl, thumbnail = '' }: MessageItem) {
  const kind = type === 'video' ? ('video' as const) : ('photo' as const)
  return { source: mediaUrl || thumbnail, kind }
}
