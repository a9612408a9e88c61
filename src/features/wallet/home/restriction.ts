import type { AsyncValue } from '@/core/container/AsyncNotifier'
import { localized, type Texts } from '@/core/i18n/localized'
import type { WalletState } from '@/domain/wallet/WalletNotifier'
import type { WalletSettings } from '@/domain/wallet/WalletSettings'
import { lockedWallet } from '../paymentObstacle'

/** Why the wallet cannot be used as usual, in words for the user; setting a PIN may work all the same. */
export function restriction(
  { wallet, isLoading, error }: WalletState,
  { status, value: settings }: AsyncValue<WalletSettings>,
  { forPin = false } = {},
): string | undefined {
  if (wallet?.isLocked) return localized(lockedWallet)
  if (!wallet && error && !isLoading) return localized(texts.noWallet)
  if (status === 'failed') return localized(texts.noSettings)
  if (!wallet || !settings) return localized(texts.loading)
  if (!settings.writesKnown) return localized(texts.unknown)
  return forPin && settings.pinSetupEnabled ? undefined : pause(settings)
}

function pause({ writesEnabled, pinSetupEnabled, pauseTip }: WalletSettings): string | undefined {
  if (writesEnabled && pinSetupEnabled) return undefined
  if (pauseTip) return pauseTip
  if (writesEnabled) return localized(texts.pinPaused)
  return localized(pinSetupEnabled ? texts.paused : texts.readOnly)
}

const texts = {
  noWallet: {
    zhCN: '暂时无法读取余额，请下拉刷新',
    zhTW: '暫時無法讀取餘額，請下拉重新整理',
    en: 'Balance unavailable. Pull down to retry.',
  },
  noSettings: {
    zhCN: '钱包权限读取失败，请刷新重试',
    zhTW: '錢包權限讀取失敗，請重新整理',
    en: 'Wallet permissions unavailable. Refresh to retry.',
  },
  loading: { zhCN: '正在读取钱包信息…', zhTW: '正在讀取錢包資訊…', en: 'Loading wallet…' },
  unknown: {
    zhCN: '服务端未提供交易权限，请联系管理员更新服务',
    zhTW: '伺服器未提供交易權限，請聯絡管理員更新服務',
    en: 'Missing wallet permissions. Ask the administrator to update the server.',
  },
  pinPaused: {
    zhCN: '支付密码设置已暂停',
    zhTW: '支付密碼設定已暫停',
    en: 'Payment PIN changes are paused.',
  },
  paused: {
    zhCN: '交易暂未开放，可设置支付密码、查看余额和账单',
    zhTW: '交易暫未開放，可設定支付密碼、查看餘額和帳單',
    en: 'Payments are paused. You can manage your PIN and view your balance and transactions.',
  },
  readOnly: {
    zhCN: '当前仅可查看余额和账单。交易和支付密码设置已暂停，请联系管理员或稍后刷新',
    zhTW: '目前僅可查看餘額和帳單。交易和支付密碼設定已暫停，請聯絡管理員或稍後重新整理',
    en: 'Read only. Payments and PIN changes are paused. Contact support or refresh later.',
  },
} satisfies Record<string, Texts>
