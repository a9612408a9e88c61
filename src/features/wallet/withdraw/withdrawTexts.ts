import { fill, localized, type Texts } from '@/core/i18n/localized'

export const withdrawTexts = {
  title: { zhCN: '提现', zhTW: '提現', en: 'Withdraw' },
  balance: { zhCN: '可提现余额', zhTW: '可提現餘額', en: 'Available Balance' },
  all: { zhCN: '全部提现', zhTW: '全部提現', en: 'Withdraw All' },
  amount: { zhCN: '提现金额', zhTW: '提現金額', en: 'Withdrawal Amount' },
  limit: {
    zhCN: '单笔限额：¥{min} - ¥{max}',
    zhTW: '單筆限額：¥{min} - ¥{max}',
    en: 'Per transaction limit: ¥{min} - ¥{max}',
  },
  method: { zhCN: '提现方式', zhTW: '提現方式', en: 'Withdrawal Method' },
  choose: {
    zhCN: '请选择提现方式',
    zhTW: '請選擇提現方式',
    en: 'Please select a withdrawal method',
  },
  pick: { zhCN: '选择提现方式', zhTW: '選擇提現方式', en: 'Select Withdrawal Method' },
  payout: { zhCN: '收款信息', zhTW: '收款資訊', en: 'Payout Info' },
  confirm: { zhCN: '确认提现', zhTW: '確認提現', en: 'Confirm Withdrawal' },
  to: { zhCN: '提现至{name}', zhTW: '提現至{name}', en: 'Withdraw to {name}' },
  submitted: {
    zhCN: '提现申请已提交',
    zhTW: '提現申請已提交',
    en: 'Withdrawal request submitted',
  },
  estimate: {
    zhCN: '预计1-3个工作日到账',
    zhTW: '預計1-3個工作日到帳',
    en: 'Estimated 1-3 business days',
  },
} satisfies Record<string, Texts>

export function feeText(fee: number): string {
  if (fee <= 0) return localized({ zhCN: '免手续费', zhTW: '免手續費', en: 'No fee' })
  const share = Number.isInteger(fee) ? fee.toFixed(1) : String(fee)
  const words = { zhCN: '手续费 {share}%', zhTW: '手續費 {share}%', en: 'Fee {share}%' }
  return fill(localized(words), { share })
}
