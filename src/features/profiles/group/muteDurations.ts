import { fill, localized, type Texts } from '@/core/i18n/localized'

/** Minutes; 0 is without end. */
export const muteDurations: readonly (readonly [number, Texts])[] = [
  [10, { zhCN: '10分钟', zhTW: '10分鐘', en: '10 minutes' }],
  [60, { zhCN: '1小时', zhTW: '1小時', en: '1 hour' }],
  [1440, { zhCN: '1天', zhTW: '1天', en: '1 day' }],
  [10080, { zhCN: '1周', zhTW: '1週', en: '1 week' }],
  [0, { zhCN: '永久禁言', zhTW: '永久禁言', en: 'Mute Permanently' }],
]

/** As it ends the sentence that somebody was muted. */
export function muteDurationText(minutes: number): string {
  if (minutes === 0) return localized(forEver)
  const [unit, words] = units.find(([size]) => minutes >= size) ?? units[2]
  return fill(localized(words), { count: Math.floor(minutes / unit) })
}

const forEver = { zhCN: '永久', zhTW: '永久', en: 'permanently' }

const units = [
  [1440, { zhCN: '{count}天', zhTW: '{count}天', en: '{count} {count:day|days}' }],
  [60, { zhCN: '{count}小时', zhTW: '{count}小時', en: '{count} hr' }],
  [1, { zhCN: '{count}分钟', zhTW: '{count}分鐘', en: '{count} min' }],
] as const
