import { fill, localized, type Texts } from '@/core/i18n/localized'
import { elapsedSince } from '@/core/utils/elapsedSince'

/** How long ago something was; its date after a week. */
export function relativeTimeText(time: Date): string {
  const { unit, count } = elapsedSince(time)
  if (unit === 'days' && count >= 7) {
    return fill(localized(texts.date), { month: time.getMonth() + 1, day: time.getDate() })
  }
  return fill(localized(texts[unit]), { count })
}

const texts = {
  moments: { zhCN: '刚刚', zhTW: '剛剛', en: 'Just now' },
  minutes: { zhCN: '{count}分钟前', zhTW: '{count}分鐘前', en: '{count} min ago' },
  hours: { zhCN: '{count}小时前', zhTW: '{count}小時前', en: '{count} hr ago' },
  days: { zhCN: '{count}天前', zhTW: '{count}天前', en: '{count} {count:day|days} ago' },
  date: { zhCN: '{month}月{day}日', zhTW: '{month}月{day}日', en: '{month}/{day}' },
} satisfies Record<string, Texts>
