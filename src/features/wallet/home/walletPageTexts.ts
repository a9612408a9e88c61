import type { Texts } from '@/core/i18n/localized'

export const walletPageTexts = {
  title: { zhCN: '我的钱包', zhTW: '我的錢包', en: 'My wallet' },
  withdraw: { zhCN: '提现', zhTW: '提現', en: 'Withdraw' },
  topUp: { zhCN: '充值', zhTW: '充值', en: 'Top up' },
  balance: { zhCN: '我的余额', zhTW: '我的餘額', en: 'Balance' },
  hideBalance: { zhCN: '隐藏余额', zhTW: '隱藏餘額', en: 'Hide balance' },
  showBalance: { zhCN: '显示余额', zhTW: '顯示餘額', en: 'Show balance' },
  refresh: { zhCN: '刷新', zhTW: '重新整理', en: 'Refresh' },
  ledger: { zhCN: '我的账单', zhTW: '我的帳單', en: 'Transactions' },
  pin: { zhCN: '支付密码', zhTW: '支付密碼', en: 'Payment PIN' },
  set: { zhCN: '已设置', zhTW: '已設定', en: 'Set' },
  notSet: { zhCN: '未设置', zhTW: '未設定', en: 'Not set' },
  about: { zhCN: '关于钱包', zhTW: '關於錢包', en: 'About wallet' },
  aboutBody: {
    zhCN: '在账单中查看收支明细。请妥善保管支付密码，不要向他人透露。',
    zhTW: '在帳單中查看收支明細。請妥善保管支付密碼，不要向他人透露。',
    en: 'View your transactions in the ledger. Never share your payment PIN.',
  },
} satisfies Record<string, Texts>
