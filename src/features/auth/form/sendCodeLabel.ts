import { localized } from '@/core/i18n/localized'
import type { CodeSending } from './CodeSender'

export function sendCodeLabel({ secondsLeft }: CodeSending): string {
  if (secondsLeft > 0) return `${secondsLeft}s`
  return localized({ zhCN: '获取验证码', zhTW: '取得驗證碼', en: 'Send code' })
}
