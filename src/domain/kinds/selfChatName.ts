import { localized } from '@/core/i18n/localized'

const ME = '（我）'

/**
 * What the user's conversation with themselves is called. The server marks it in Chinese, in whatever
 * language people read, with or without their name.
 */
export function selfChatName(name = ME): string {
  if (name === ME) return localized({ zhCN: ME, zhTW: ME, en: 'Me' })
  return name.replace(/（我）$/, localized({ zhCN: ME, zhTW: ME, en: ' (Me)' }))
}
