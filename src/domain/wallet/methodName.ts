import { currentLanguage } from '@/core/i18n/localized'

const known: readonly (readonly [pattern: RegExp, name: string])[] = [
  [/alipay|支付宝/i, 'Alipay'],
  [/wechat|weixin|微信/i, 'WeChat Pay'],
  [/bank|card|银行/i, 'Bank Card'],
  [/usdt|trc20|erc20|crypto/i, 'USDT'],
  [/qr/i, 'QR Code Payment'],
]

/** The name that the server's people gave it; in English, what they most likely mean. */
export function methodName(name: string, kind: string): string {
  if (currentLanguage().field !== 'en') return name
  const found = known.find(([pattern]) => pattern.test(`${name} ${kind}`))?.[1]
  if (found) return found
  return name.trim() && !/[\u4e00-\u9fff]/.test(name) ? name.trim() : 'Payment Method'
}
