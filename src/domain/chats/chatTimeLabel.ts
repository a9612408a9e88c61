import { fill, localized, type Texts } from '@/core/i18n/localized'
import { clockText } from '@/core/utils/clockText'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

const weekdays: readonly Texts[] = [
  { zhCN: '周日', zhTW: '週日', en: 'Sun' },
  { zhCN: '周一', zhTW: '週一', en: 'Mon' },
  { zhCN: '周二', zhTW: '週二', en: 'Tue' },
  { zhCN: '周三', zhTW: '週三', en: 'Wed' },
  { zhCN: '周四', zhTW: '週四', en: 'Thu' },
  { zhCN: '周五', zhTW: '週五', en: 'Fri' },
  { zhCN: '周六', zhTW: '週六', en: 'Sat' },
]

/** How long ago something was written. Days are spans of 24 hours here, not those of the calendar. */
export function chatTimeLabel(time: Date | undefined): string {
  if (!time) return ''
  const elapsed = Date.now() - time.getTime()
  if (elapsed < MINUTE_MS) return localized({ zhCN: '刚刚', zhTW: '剛剛', en: 'Just now' })
  if (elapsed < HOUR_MS) {
    const minutes = localized({ zhCN: '{count}分钟前', zhTW: '{count}分鐘前', en: '{count}m ago' })
    return fill(minutes, { count: Math.floor(elapsed / MINUTE_MS) })
  }
  const clock = clockText(time)
  const days = Math.floor(elapsed / DAY_MS)
  if (days === 0) return clock
  if (days === 1) return `${localized({ zhCN: '昨天', zhTW: '昨天', en: 'Yesterday' })} ${clock}`
  if (days < 7) return `${localized(weekdays[time.getDay()]!)} ${clock}`
  const date = `${time.getMonth() + 1}/${time.getDate()}`
  const isThisYear = time.getFullYear() === new Date().getFullYear()
  return isThisYear ? date : `${time.getFullYear()}/${date}`
}
