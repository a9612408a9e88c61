import { fill, localized } from '@/core/i18n/localized'
import { clockText } from '@/core/utils/clockText'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

/** When something was written, for who picks conversations: how old it is counts more than the day. */
export function selectionTimeLabel(time: Date | undefined): string {
  if (!time) return ''
  const elapsed = Date.now() - time.getTime()
  if (elapsed < MINUTE_MS) return localized({ zhCN: '刚刚', zhTW: '剛剛', en: 'just now' })
  if (elapsed < HOUR_MS) {
    const minutes = { zhCN: '{count}分钟前', zhTW: '{count}分鐘前', en: '{count} min ago' }
    return fill(localized(minutes), { count: Math.floor(elapsed / MINUTE_MS) })
  }
  if (elapsed < DAY_MS) return clockText(time)
  if (elapsed < 7 * DAY_MS) {
    const days = { zhCN: '{count}天前', zhTW: '{count}天前', en: '{count} {count:day|days} ago' }
    return fill(localized(days), { count: Math.floor(elapsed / DAY_MS) })
  }
  return `${time.getMonth() + 1}/${time.getDate()}`
}
