import { fill, localized, type Texts } from '@/core/i18n/localized'
import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'
import { elapsedSince } from '@/core/utils/elapsedSince'

/** The day of an announcement, above the first one of that day. */
export function announcementDay(time: Date, today: Date): string {
  const yesterday = new Date(today.getFullYear(), today.getMonth(), today.getDate() - 1)
  if (isSameDay(time, today)) return localized(texts.today)
  if (isSameDay(time, yesterday)) return localized(texts.yesterday)
  const [year, month, day] = [time.getFullYear(), time.getMonth() + 1, time.getDate()]
  if (year === today.getFullYear()) return `${month}/${day}`
  return fill(localized(texts.date), { year, month, day, twoMonth: two(month), twoDay: two(day) })
}

/** How old an announcement is; after a week, when it was made. */
export function announcementAge(time: Date): string {
  const { unit, count } = elapsedSince(time)
  if (unit === 'days' && count > 6) {
    return `${two(time.getMonth() + 1)}/${two(time.getDate())} ${clockText(time)}`
  }
  return fill(localized(texts[unit]), { count })
}

const two = (part: number): string => String(part).padStart(2, '0')

const texts = {
  today: { zhCN: '今天', zhTW: '今天', en: 'Today' },
  yesterday: { zhCN: '昨天', zhTW: '昨天', en: 'Yesterday' },
  date: {
    zhCN: '{year}年{month}月{day}日',
    zhTW: '{year}年{month}月{day}日',
    en: '{year}/{twoMonth}/{twoDay}',
  },
  moments: { zhCN: '刚刚', zhTW: '剛剛', en: 'Just now' },
  minutes: { zhCN: '{count}分钟前', zhTW: '{count}分鐘前', en: '{count}m ago' },
  hours: { zhCN: '{count}小时前', zhTW: '{count}小時前', en: '{count}h ago' },
  days: { zhCN: '{count}天前', zhTW: '{count}天前', en: '{count}d ago' },
} satisfies Record<string, Texts>
