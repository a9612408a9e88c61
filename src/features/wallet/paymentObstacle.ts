import { localized } from '@/core/i18n/localized'
import type { Cents } from '@/domain/wallet/money'
import type { WalletInfo } from '@/domain/wallet/WalletInfo'

/** Why this wallet cannot pay the amount, in words for the user. */
export function paymentObstacle(wallet: WalletInfo | undefined, amount: Cents): string | undefined {
  if (!wallet || wallet.id < 1) return localized(texts.notLoaded)
  if (wallet.isLocked) return localized(lockedWallet)
  if (!wallet.hasPayPassword) return localized(texts.noPin)
  return wallet.balance < amount ? localized(texts.tooLittle) : undefined
}

export const lockedWallet = {
  zhCN: '钱包已锁定，请联系客服',
  zhTW: '錢包已鎖定，請聯絡客服',
  en: 'Wallet locked. Contact support.',
}
const texts = {
  notLoaded: {
    zhCN: '钱包未就绪，请到「我的钱包」刷新',
    zhTW: '錢包尚未就緒，請到「我的錢包」重新整理',
    en: 'Refresh My wallet first.',
  },
  noPin: {
    zhCN: '请先到「我的钱包」设置支付密码',
    zhTW: '請先到「我的錢包」設定支付密碼',
    en: 'Set a payment PIN in My wallet first.',
  },
  tooLittle: { zhCN: '余额不足', zhTW: '餘額不足', en: 'Insufficient balance' },
}
