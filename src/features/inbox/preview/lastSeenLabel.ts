import { fill, localized, type Texts } from '@/core/i18n/localized'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const spans: readonly (readonly [limit: number, unit: number, texts: Texts])[] = [
  [MINUTE, MINUTE, { zhCN: '刚刚', zhTW: '剛剛', en: 'just now' }],
  [HOUR, MINUTE, { zhCN: '{count} 分钟前', zhTW: '{count} 分鐘前', en: '{count} min ago' }],
  [DAY, HOUR, { zhCN: '{count} 小时前', zhTW: '{count} 小時前', en: '{count} hr ago' }],
  [
    7 * DAY,
    DAY,
    { zhCN: '{count} 天前', zhTW: '{count} 天前', en: '{count} {count:day|days} ago' },
  ],
]

/** How long ago somebody was here; the date after a week. */
export function lastSeenLabel(time: Date): string {
  const elapsed = Date.now() - time.getTime()
  for (const [limit, unit, texts] of spans) {
    if (elapsed < limit) return fill(localized(texts), { count: Math.floor(elapsed / unit) })
  }
  return `${time.getMonth() + 1}/${time.getDate()}`
}
