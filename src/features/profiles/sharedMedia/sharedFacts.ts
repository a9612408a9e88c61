import { text } from '@/core/i18n/text'
import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'

const two = (value: number) => String(value).padStart(2, '0')

/** The time of today, the day of this year, or the whole date. */
export function sharedDateText(time: Date, now = new Date()): string {
  if (isSameDay(time, now)) return clockText(time)
  const day = `${two(time.getMonth() + 1)}-${two(time.getDate())}`
  return time.getFullYear() === now.getFullYear() ? day : `${time.getFullYear()}-${day}`
}

/** Who has shared it, and when. */
export const sharedBy = ({ senderName, createdAt }: ChatMediaItem): string =>
  `${publicDisplayName(senderName, text('user'))} · ${sharedDateText(createdAt)}`
