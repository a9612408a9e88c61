import { fill, localized, type Texts } from '@/core/i18n/localized'
import { elapsedSince } from '@/core/utils/elapsedSince'

/** How old a moment is. After a week, comments and notifications show their date. */
export function timeAgo(time: Date, of: 'moment' | 'comment' | 'notification' = 'moment'): string {
  const { unit, count } = elapsedSince(time)
  if (unit !== 'days' || count < 7) return fill(localized(texts[unit]), { count })
  if (of === 'moment' && count < 30) {
    return fill(localized(texts.weeks), { count: Math.floor(count / 7) })
  }
  const date = { month: time.getMonth() + 1, day: time.getDate() }
  return of === 'notification' ? `${date.month}-${date.day}` : fill(localized(texts.date), date)
}

const texts = {
  moments: { zhCN: '刚刚', zhTW: '剛剛', en: 'Just now' },
  minutes: { zhCN: '{count}分钟前', zhTW: '{count}分鐘前', en: '{count}m ago' },
  hours: { zhCN: '{count}小时前', zhTW: '{count}小時前', en: '{count}h ago' },
  days: { zhCN: '{count}天前', zhTW: '{count}天前', en: '{count}d ago' },
  weeks: { zhCN: '{count}周前', zhTW: '{count}週前', en: '{count}w ago' },
  date: { zhCN: '{month}月{day}日', zhTW: '{month}月{day}日', en: '{month}/{day}' },
} satisfies Record<string, Texts>
