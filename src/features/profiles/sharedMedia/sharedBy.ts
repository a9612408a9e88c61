import { text } from '@/core/i18n/text'
import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'
import { dayText } from '@/core/utils/dayText'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'

/** The time of today, the day of this year, or the whole date. */
function sharedDateText(time: Date): string {
  const now = new Date()
  return isSameDay(time, now) ? clockText(time) : dayText(time, now)
}

/** Who has shared it, and when. */
export const sharedBy = ({ senderName, createdAt }: ChatMediaItem): string =>
  `${publicDisplayName(senderName, text('user'))} · ${sharedDateText(createdAt)}`
