import type { Texts } from '@/core/i18n/localized'
import type { OnlineOrderStatus } from '@/domain/wallet/OnlinePayment'

export const paymentResultTexts = {
  title: { zhCN: '支付结果', zhTW: '支付結果', en: 'Payment Result' },
  unknown: {
    zhCN: '暂时无法确认支付结果',
    zhTW: '暫時無法確認支付結果',
    en: 'Unable to confirm payment result for now',
  },
  noNumber: {
    zhCN: '缺少订单号，请返回钱包查看交易记录',
    zhTW: '缺少訂單號，請返回錢包查看交易記錄',
    en: 'Missing order number. Please return to Wallet and check transaction history.',
  },
  countdown: {
    zhCN: '{left} 秒后自动跳转到交易记录',
    zhTW: '{left} 秒後自動跳轉到交易記錄',
    en: 'Redirecting to transaction history in {left} {left:second|seconds}',
  },
  number: { zhCN: '订单号', zhTW: '訂單號', en: 'Order No.' },
  method: { zhCN: '支付方式', zhTW: '支付方式', en: 'Payment Method' },
  amount: { zhCN: '充值金额', zhTW: '充值金額', en: 'Recharge Amount' },
  createdAt: { zhCN: '创建时间', zhTW: '建立時間', en: 'Created At' },
  paidAt: { zhCN: '支付时间', zhTW: '支付時間', en: 'Paid At' },
  status: { zhCN: '当前状态', zhTW: '目前狀態', en: 'Current Status' },
  ledgerNow: {
    zhCN: '立即查看交易记录',
    zhTW: '立即查看交易記錄',
    en: 'View Transaction History Now',
  },
  ledger: { zhCN: '查看交易记录', zhTW: '查看交易記錄', en: 'View Transaction History' },
  refresh: { zhCN: '刷新状态', zhTW: '重新整理狀態', en: 'Refresh Status' },
  done: { zhCN: '完成', zhTW: '完成', en: 'Done' },
  back: { zhCN: '返回钱包', zhTW: '返回錢包', en: 'Back to Wallet' },
} satisfies Record<string, Texts>

export const resultOf: Record<OnlineOrderStatus, { title: Texts; message: Texts }> = {
  paid: {
    title: { zhCN: '支付成功', zhTW: '支付成功', en: 'Payment Successful' },
    message: {
      zhCN: '充值金额已到账，3 秒后将自动跳转到交易记录。',
      zhTW: '充值金額已到帳，3 秒後將自動跳轉到交易記錄。',
      en: 'The recharge amount has arrived. Redirecting to transaction history in 3 seconds.',
    },
  },
  failed: {
    title: { zhCN: '支付失败', zhTW: '支付失敗', en: 'Payment Failed' },
    message: {
      zhCN: '订单支付未成功，请返回充值页重新发起。',
      zhTW: '訂單支付未成功，請返回充值頁重新發起。',
      en: 'The payment was not successful. Please return to the recharge page and try again.',
    },
  },
  closed: {
    title: { zhCN: '订单已关闭', zhTW: '訂單已關閉', en: 'Order Closed' },
    message: {
      zhCN: '该订单已关闭，如仍需充值请重新创建支付订单。',
      zhTW: '該訂單已關閉，如仍需充值請重新建立支付訂單。',
      en: 'This order has been closed. Create a new payment order if you still need to recharge.',
    },
  },
  processing: {
    title: { zhCN: '支付处理中', zhTW: '支付處理中', en: 'Processing Payment' },
    message: {
      zhCN: '支付宝已返回应用，系统正在确认支付结果，请稍候。',
      zhTW: '支付寶已返回應用，系統正在確認支付結果，請稍候。',
      en: 'The app has returned from Alipay. The system is confirming the payment result. Please wait.',
    },
  },
}
