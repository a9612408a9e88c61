import { localized } from '@/core/i18n/localized'
import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

const accents = ['#2d6cdf', '#0f9d58', '#e67e22', '#8e44ad', '#0097a7'] as const

/** A link that the service publishes. */
export interface DiscoverEntry {
  readonly id: string
  /** Empty when the server gave none. */
  readonly title: string
  readonly url: string
  /** Absent without a picture. */
  readonly iconUrl: string | undefined
  /** Colours the icon of an entry without a picture. */
  readonly accent: string
}

export const DiscoverEntry = {
  fromJson(json: Fields): DiscoverEntry {
    const id = json.anyText('id', '')
    const title = json.anyText('title', '').trim()
    return {
      id,
      title,
      url: json.anyText('url', '').trim(),
      iconUrl: ApiConfig.getMediaUrl(json.anyText('icon_url')) || undefined,
      accent: accentFor(id || title),
    }
  },

  /** For the user, in the current language. */
  titleOf: ({ title }: DiscoverEntry): string => title || localized(untitled),
}

const untitled = { zhCN: '发现入口', zhTW: '發現入口', en: 'Discover Entry' }

/** The same key always gets the same colour. */
function accentFor(key: string): string {
  let sum = 0
  for (const letter of key) sum = (sum * 31 + (letter.codePointAt(0) ?? 0)) % 1_000_003
  return accents[sum % accents.length] ?? accents[0]
}
