import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'

/** As in 09:05, 3月7日 09:05 or 2023年12月31日 23:59. */
export function itemTimeText(time: Date, today: Date): string {
  const clock = clockText(time)
  if (isSameDay(time, today)) return clock
  const day = `${time.getMonth() + 1}月${time.getDate()}日 ${clock}`
  return time.getFullYear() === today.getFullYear() ? day : `${time.getFullYear()}年${day}`
}
