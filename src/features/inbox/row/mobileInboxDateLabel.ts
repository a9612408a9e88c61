import { AppLanguage } from '@/core/i18n/AppLanguage'
import { clockText } from '@/core/utils/clockText'

const DAY_MS = 24 * 3600_000
const chineseDays = '日一二三四五六'
const englishDays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']

/** When something was written, as short as a row of the inbox wants it: by days of the calendar. */
export function mobileInboxDateLabel(
  time: Date | undefined,
  now: Date,
  language: AppLanguage,
): string {
  if (!time || time.getFullYear() <= 1) return ''
  const days = Math.round((dayOf(now) - dayOf(time)) / DAY_MS)
  const isEnglish = language === AppLanguage.en
  if (days < 1) return clockText(time)
  if (days === 1) return isEnglish ? 'Yesterday' : '昨天'
  if (days < 7) {
    const weekday = time.getDay()
    return isEnglish ? (englishDays[weekday] ?? '') : `星期${chineseDays[weekday]}`
  }
  const year = time.getFullYear()
  const date = { month: time.getMonth() + 1, day: time.getDate() }
  const isThisYear = year === now.getFullYear()
  if (isEnglish) return `${date.month}/${date.day}${isThisYear ? '' : `/${year}`}`
  return `${isThisYear ? '' : `${year}年`}${date.month}月${date.day}日`
}

/** Midnight of the calendar day as if it were one in UTC, where all days are equally long. */
const dayOf = (time: Date) => Date.UTC(time.getFullYear(), time.getMonth(), time.getDate())
