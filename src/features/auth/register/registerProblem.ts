import { localized, type Texts } from '@/core/i18n/localized'
import type { Notice } from '../form/FormNotifier'
import { MobileNumber } from '../form/MobileNumber'
import { SmsCode } from '../form/SmsCode'
import type { RegisterForm } from './RegisterForm'

export const SHORTEST_USERNAME = 3

/** The first thing that keeps the form from being sent. */
export function registerProblem(form: RegisterForm): Notice | undefined {
  return (
    (form.byPhone ? phoneProblem(form) : usernameProblem(form)) ??
    passwordProblem(form) ??
    detailsProblem(form)
  )
}

function phoneProblem({ phone, code }: RegisterForm): Notice | undefined {
  const isPhoneValid = MobileNumber.isValid(phone)
  if (isPhoneValid && code.length === SmsCode.length) return undefined
  return complaint(isPhoneValid ? 'code' : 'phone', {
    zhCN: '请检查手机号和验证码',
    zhTW: '請檢查手機號和驗證碼',
    en: 'Check phone number and code',
  })
}

function usernameProblem({ username, availability }: RegisterForm): Notice | undefined {
  if (username === '') return complaint('username', texts.noUsername)
  if (username.length < SHORTEST_USERNAME) return complaint('username', texts.shortUsername)
  if (availability.status === 'taken') {
    return { field: 'username', text: availability.message ?? '' }
  }
  if (availability.status === 'checking') return complaint('username', texts.checking)
  return undefined
}

function passwordProblem({ password, confirmation }: RegisterForm): Notice | undefined {
  if (password === '') return complaint('password', texts.noPassword)
  if (password.length < 6) return complaint('password', texts.shortPassword)
  if (password !== confirmation) return complaint('confirmation', texts.otherPassword)
  return undefined
}

function detailsProblem(form: RegisterForm): Notice | undefined {
  if (!form.agreed) return complaint(undefined, texts.notAgreed)
  if (form.nickname === '') return complaint('nickname', texts.noNickname)
  if (form.needsInviteCode && form.inviteCode.trim() === '') {
    return complaint('inviteCode', texts.noInviteCode)
  }
  return undefined
}

const complaint = (field: string | undefined, text: Texts): Notice => ({
  field,
  text: localized(text),
})

const texts = {
  noUsername: { zhCN: '请输入用户名', zhTW: '請輸入用戶名', en: 'Please enter a username' },
  shortUsername: {
    zhCN: '用户名至少3位',
    zhTW: '用戶名至少 3 位',
    en: 'Username must be at least 3 characters',
  },
  checking: {
    zhCN: '正在检查用户名可用性...',
    zhTW: '正在檢查用戶名可用性...',
    en: 'Checking username availability...',
  },
  noPassword: { zhCN: '请输入密码', zhTW: '請輸入密碼', en: 'Please enter a password' },
  shortPassword: {
    zhCN: '密码至少6位',
    zhTW: '密碼至少 6 位',
    en: 'Password must be at least 6 characters',
  },
  otherPassword: {
    zhCN: '两次输入的密码不一致',
    zhTW: '兩次輸入的密碼不一致',
    en: 'The two passwords do not match',
  },
  notAgreed: {
    zhCN: '请先阅读并同意用户协议和隐私政策',
    zhTW: '請先閱讀並同意用戶協議和隱私政策',
    en: 'Please read and agree to the User Agreement and Privacy Policy',
  },
  noNickname: { zhCN: '请输入昵称', zhTW: '請輸入暱稱', en: 'Please enter a nickname' },
  noInviteCode: {
    zhCN: '当前注册必须填写邀请码',
    zhTW: '目前註冊必須填寫邀請碼',
    en: 'An invite code is required for registration',
  },
} satisfies Record<string, Texts>
