import type { Container } from '@/core/container/Container'
import { localized } from '@/core/i18n/localized'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { showWalletNote } from './showWalletNote'
import { walletPageTexts } from './walletPageTexts'

/** Money comes in and goes out through people, and the server says how to reach them. */
export function showWalletHelp(container: Container, what: 'topUp' | 'withdraw'): Promise<void> {
  const settings = container.read(systemSettingsProvider).value
  const tips = { topUp: settings?.walletRechargeTip, withdraw: settings?.walletWithdrawTip }
  return showWalletNote(walletPageTexts[what], tips[what] || localized(fallbacks[what]))
}

const fallbacks = {
  topUp: {
    zhCN: '充值请联系客服办理',
    zhTW: '充值請聯絡客服辦理',
    en: 'Contact support to top up.',
  },
  withdraw: {
    zhCN: '提现请联系客服办理',
    zhTW: '提現請聯絡客服辦理',
    en: 'Contact support to withdraw.',
  },
}
