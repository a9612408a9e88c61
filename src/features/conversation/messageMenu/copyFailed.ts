import type { Texts } from '@/core/i18n/localized'

export const copyFailed: Texts = {
  zhCN: '复制失败，请重试',
  zhTW: '複製失敗，請重試',
  en: 'Copying failed. Please try again.',
}
