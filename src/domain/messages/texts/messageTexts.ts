import { localized } from '@/core/i18n/localized'

/** The sender's name on rows that the server has not seen yet. */
export const selfName = () => localized({ zhCN: '我', zhTW: '我', en: 'Me' })

export const locationLabel = () => localized({ zhCN: '位置', zhTW: '位置', en: 'Location' })

/** Kept in a recalled row; what is shown in its place says who recalled it. */
export const recalledText = () =>
  localized({ zhCN: '此消息已撤回', zhTW: '此訊息已撤回', en: 'This message was revoked' })
