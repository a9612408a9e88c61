import { currentLanguage } from '@/core/i18n/localized'
import type { RechargeMethod } from './RechargeMethod'

const BANK_CARD = 'Bank Card'

const known: readonly (readonly [pattern: RegExp, name: string])[] = [
  [/alipay|支付宝/i, 'Alipay'],
  [/wechat|weixin|微信/i, 'WeChat Pay'],
  [/bank|card|银行/i, BANK_CARD],
  [/usdt|trc20|erc20|crypto/i, 'USDT'],
  [/qr/i, 'QR Code Payment'],
]

/** The name that the server's people gave it; in English, what they most likely mean. */
export function methodName(name: string, kind: string, bank = BANK_CARD): string {
  if (currentLanguage().field !== 'en') return name
  const found = known.find(([pattern]) => pattern.test(`${name} ${kind}`))?.[1]
  if (found) return found === BANK_CARD ? bank : found
  return name.trim() && !/[\u4e00-\u9fff]/.test(name) ? name.trim() : 'Payment Method'
}

/** Money comes in by a transfer, where it goes out to a card. */
export const rechargeMethodName = ({ name, type }: Pick<RechargeMethod, 'name' | 'type'>) =>
  methodName(name, type, 'Bank Transfer')
