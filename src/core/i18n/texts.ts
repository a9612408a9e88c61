import type { Texts } from './localized'

/** The texts that several screens share, in alphabetical order of their keys. */
export const texts = {
  app_name: { zhCN: 'Brindo', zhTW: 'Brindo', en: 'Brindo' },
  back: { zhCN: '返回', zhTW: '返回', en: 'Back' },
  cancel: { zhCN: '取消', zhTW: '取消', en: 'Cancel' },
  confirm: { zhCN: '确定', zhTW: '確定', en: 'OK' },
  messages: { zhCN: '消息', zhTW: '訊息', en: 'Messages' },
} satisfies Record<string, Texts>

export type TextKey = keyof typeof texts
