import { fill, localized, type Texts } from '@/core/i18n/localized'
import { elapsedSince } from '@/core/utils/elapsedSince'

/** When a device was last used. It reports only now and then, so a few minutes are as good as now. */
export function lastActiveText(time: Date): string {
  const { unit, count } = elapsedSince(time)
  if (unit === 'minutes' && count < 5) return localized(texts.moments)
  if (unit === 'days' && count >= 7) return `${time.getMonth() + 1}/${time.getDate()}`
  return fill(localized(texts[unit]), { count })
}

const texts = {
  moments: { zhCN: '刚刚', zhTW: '剛剛', en: 'Just now' },
  minutes: { zhCN: '{count} 分钟前', zhTW: '{count} 分鐘前', en: '{count}m ago' },
  hours: { zhCN: '{count} 小时前', zhTW: '{count} 小時前', en: '{count}h ago' },
  days: { zhCN: '{count} 天前', zhTW: '{count} 天前', en: '{count}d ago' },
} satisfies Record<string, Texts>
