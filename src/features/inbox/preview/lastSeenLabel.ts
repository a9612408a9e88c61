import { fill, localized, type Texts } from '@/core/i18n/localized'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

const spans: readonly (readonly [limit: number, unit: number, texts: Texts])[] = [
  [MINUTE_MS, MINUTE_MS, { zhCN: '刚刚', zhTW: '剛剛', en: 'just now' }],
  [HOUR_MS, MINUTE_MS, { zhCN: '{count} 分钟前', zhTW: '{count} 分鐘前', en: '{count} min ago' }],
  [DAY_MS, HOUR_MS, { zhCN: '{count} 小时前', zhTW: '{count} 小時前', en: '{count} hr ago' }],
  [
    7 * DAY_MS,
    DAY_MS,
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
