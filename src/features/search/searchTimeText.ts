import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'
import { dayText } from '@/core/utils/dayText'

/** When a found message was written: "09:05" today, else with its date. */
export function searchTimeText(time: Date, now = new Date()): string {
  const clock = clockText(time)
  return isSameDay(time, now) ? clock : `${dayText(time, now)} ${clock}`
}
