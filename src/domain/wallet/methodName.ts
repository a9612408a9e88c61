import { currentLanguage } from '@/core/i18n/localized'
import type { RechargeMethod } from './RechargeMethod'

type Rule = readonly [pattern: RegExp, name: string]

const wallets: readonly Rule[] = [
  [/alipay|支付宝/i, 'Alipay'],
  [/wechat|weixin|微信/i, 'WeChat Pay'],
]
const payouts: readonly Rule[] = [...wallets, [/bank|card|银行/i, 'Bank Card']]
/** Money comes in by a transfer, where it goes out to a card. */
const topUps: readonly Rule[] = [...wallets, [/bank|银行/i, 'Bank Transfer']]
const others: readonly Rule[] = [
  [/usdt|trc20|erc20|crypto/i, 'USDT'],
  [/qr/i, 'QR Code Payment'],
]

/**
 * The name that the server's people gave it; in English, what they most likely mean. An English name
 * says more: it may tell the network, without which the money is lost.
 */
export function methodName(name: string, kind: string, rules = payouts): string {
  if (currentLanguage().field !== 'en') return name
  const meant = (known: readonly Rule[]) =>
    known.find(([pattern]) => pattern.test(`${name} ${kind}`))?.[1]
  const ownName = /[\u4e00-\u9fff]/.test(name) ? '' : name.trim()
  return (meant(rules) ?? ownName) || (meant(others) ?? 'Payment Method')
}

export const rechargeMethodName = ({ name, type }: Pick<RechargeMethod, 'name' | 'type'>) =>
  methodName(name, type, topUps)
