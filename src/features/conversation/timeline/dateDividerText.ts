import { text } from '@/core/i18n/text'
import { isSameDay } from '@/core/utils/days'

export function dateDividerText(time: Date, today: Date): string {
  const yesterday = new Date(today.getFullYear(), today.getMonth(), today.getDate() - 1)
  if (isSameDay(time, today)) return text('today')
  if (isSameDay(time, yesterday)) return text('yesterday')
  const day = `${time.getMonth() + 1}/${time.getDate()}`
  return time.getFullYear() === today.getFullYear() ? day : `${time.getFullYear()}/${day}`
}
