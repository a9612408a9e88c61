import type { Texts } from '@/core/i18n/localized'

export const sessionTexts = {
  loginFailed: {
    zhCN: '登录失败，请稍后重试',
    zhTW: '登入失敗，請稍後重試',
    en: 'Login failed. Please try again later.',
  },
  verificationFailed: { zhCN: '验证失败', zhTW: '驗證失敗', en: 'Verification failed.' },
  registrationRefused: {
    zhCN: '注册失败，请稍后重试',
    zhTW: '註冊失敗，請稍後重試',
    en: 'Registration failed. Please try again later.',
  },
  registrationFailed: { zhCN: '注册失败', zhTW: '註冊失敗', en: 'Registration failed.' },
  invalidRegistration: {
    zhCN: '注册响应格式错误',
    zhTW: '註冊響應格式錯誤',
    en: 'Invalid registration response.',
  },
  initializationFailed: { zhCN: '初始化失败', zhTW: '初始化失敗', en: 'Initialization failed.' },
  networkError: {
    zhCN: '网络异常，请检查网络后重试',
    zhTW: '網絡異常，請檢查網絡後重試',
    en: 'Network error. Check your connection and try again.',
  },
  expired: {
    zhCN: '登录已过期，请重新登录',
    zhTW: '登入已過期，請重新登入',
    en: 'Session expired. Please log in again.',
  },
} satisfies Record<string, Texts>
