import type { Texts } from '@/core/i18n/localized'

export type PinStep = 'old' | 'new' | 'repeat'

interface PinTexts {
  readonly page: Texts
  readonly titles: Readonly<Record<PinStep, Texts>>
  readonly subtitles: Readonly<Record<PinStep, Texts>>
  readonly differs: Texts
  readonly saved: Texts
}

const verify = { zhCN: '验证原密码', zhTW: '驗證原密碼', en: 'Verify Current Password' }
const setFirst = { zhCN: '设置支付密码', zhTW: '設定支付密碼', en: 'Set Payment Password' }

const shared = {
  subtitles: {
    old: {
      zhCN: '请输入原支付密码进行验证',
      zhTW: '請輸入原支付密碼進行驗證',
      en: 'Enter your current payment password for verification',
    },
    new: {
      zhCN: '请设置6位数字支付密码',
      zhTW: '請設定 6 位數字支付密碼',
      en: 'Set a 6-digit numeric payment password',
    },
    repeat: {
      zhCN: '请再次输入支付密码',
      zhTW: '請再次輸入支付密碼',
      en: 'Enter the payment password again',
    },
  },
  differs: {
    zhCN: '两次输入的密码不一致',
    zhTW: '兩次輸入的密碼不一致',
    en: 'The two passwords do not match',
  },
}

const first: PinTexts = {
  ...shared,
  page: setFirst,
  titles: {
    old: verify,
    new: setFirst,
    repeat: { zhCN: '确认支付密码', zhTW: '確認支付密碼', en: 'Confirm Payment Password' },
  },
  saved: { zhCN: '密码设置成功', zhTW: '密碼設定成功', en: 'Password set successfully' },
}

const change: PinTexts = {
  ...shared,
  page: { zhCN: '修改支付密码', zhTW: '修改支付密碼', en: 'Change Payment Password' },
  titles: {
    old: verify,
    new: { zhCN: '设置新密码', zhTW: '設定新密碼', en: 'Set New Password' },
    repeat: { zhCN: '确认新密码', zhTW: '確認新密碼', en: 'Confirm New Password' },
  },
  saved: { zhCN: '密码修改成功', zhTW: '密碼修改成功', en: 'Password updated successfully' },
}

export const pinTexts = (isUpdate: boolean): PinTexts => (isUpdate ? change : first)
