import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'

const two = (value: number) => String(value).padStart(2, '0')

/** When a found message was written: "09:05" today, else with its date. */
export function searchTimeText(time: Date, now = new Date()): string {
  const clock = clockText(time)
  if (isSameDay(time, now)) return clock
  const day = `${two(time.getMonth() + 1)}-${two(time.getDate())} ${clock}`
  return time.getFullYear() === now.getFullYear() ? day : `${time.getFullYear()}-${day}`
}
