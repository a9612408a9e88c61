import type { Texts } from '@/core/i18n/localized'

export const rechargeTexts = {
  title: { zhCN: '充值', zhTW: '充值', en: 'Recharge' },
  chooseMethod: { zhCN: '选择充值方式', zhTW: '選擇充值方式', en: 'Select Recharge Method' },
  paymentInfo: {
    zhCN: '{name} 收款信息',
    zhTW: '{name} 收款資訊',
    en: '{name} Payment Info',
  },
  enlarge: { zhCN: '点击查看大图', zhTW: '點擊查看大圖', en: 'Tap to view full image' },
  limit: {
    zhCN: '限额 ¥{min} - ¥{max}',
    zhTW: '限額 ¥{min} - ¥{max}',
    en: 'Limit ¥{min} - ¥{max}',
  },
  copy: { zhCN: '复制', zhTW: '複製', en: 'Copy' },
  info: { zhCN: '信息', zhTW: '資訊', en: 'Info' },
  copied: { zhCN: '{label} 已复制', zhTW: '{label} 已複製', en: '{label} copied' },
  amount: { zhCN: '充值金额', zhTW: '充值金額', en: 'Recharge Amount' },
  otherAmount: { zhCN: '输入其他金额', zhTW: '輸入其他金額', en: 'Enter another amount' },
  online: {
    zhCN: '在线支付（微信 / 支付宝）',
    zhTW: '線上支付（微信 / 支付寶）',
    en: 'Online Payment (WeChat / Alipay)',
  },
  onlineNote: {
    zhCN: '直达官方收银台，适用于 Android；需已设置支付密码',
    zhTW: '直達官方收銀台，適用於 Android；需已設定支付密碼',
    en: 'Go directly to the official cashier for Android; a payment password must be set.',
  },
  wechat: { zhCN: '微信支付', zhTW: '微信支付', en: 'WeChat Pay' },
  alipay: { zhCN: '支付宝', zhTW: '支付寶', en: 'Alipay' },
  proof: { zhCN: '付款凭证', zhTW: '付款憑證', en: 'Payment Proof' },
  upload: { zhCN: '上传付款截图', zhTW: '上傳付款截圖', en: 'Upload Payment Screenshot' },
  formats: { zhCN: '支持 jpg、png 格式', zhTW: '支援 jpg、png 格式', en: 'Supports JPG and PNG' },
  uploadFailed: { zhCN: '上传失败', zhTW: '上傳失敗', en: 'Upload failed' },
  remove: { zhCN: '移除截图', zhTW: '移除截圖', en: 'Remove screenshot' },
  note: { zhCN: '转账备注（选填）', zhTW: '轉帳備註（選填）', en: 'Transfer note (optional)' },
  balance: { zhCN: '当前余额', zhTW: '目前餘額', en: 'Current Balance' },
  noMethods: {
    zhCN: '暂无可用充值方式，请联系管理员配置',
    zhTW: '暫無可用充值方式，請聯絡管理員設定',
    en: 'No recharge methods are available. Contact the administrator.',
  },
  unclear: {
    zhCN: '提交结果待核实，请先到「我的钱包」查看充值记录，勿重复提交',
    zhTW: '提交結果待核實，請先到「我的錢包」查看充值記錄，勿重複提交',
    en: 'Not confirmed. Look for this top-up in My wallet before submitting it again.',
  },
  notStarted: { zhCN: '支付发起失败', zhTW: '支付發起失敗', en: 'Failed to start payment' },
  failed: { zhCN: '提交失败', zhTW: '提交失敗', en: 'Submit failed' },
  submitted: { zhCN: '充值申请已提交', zhTW: '充值申請已提交', en: 'Recharge request submitted' },
  waiting: {
    zhCN: '等待管理员审核，通过后自动到账',
    zhTW: '等待管理員審核，通過後自動到帳',
    en: 'Waiting for admin approval. The balance will update automatically after approval.',
  },
} satisfies Record<string, Texts>
