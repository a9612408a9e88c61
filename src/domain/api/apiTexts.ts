import type { Texts } from '@/core/i18n/localized'
import type { HttpFailureKind } from '@/platform/http'

/** The texts that the client writes itself. */
export const apiTexts = {
  disposed: { zhCN: '客户端已释放', zhTW: '客戶端已釋放', en: 'Client unavailable.' },
  unexpected: { zhCN: '发生未知错误', zhTW: '發生未知錯誤', en: 'Unknown error occurred.' },
  invalidFormat: { zhCN: '响应格式错误', zhTW: '響應格式錯誤', en: 'Invalid response format.' },
  serverError: { zhCN: '服务器错误', zhTW: '服務器錯誤', en: 'Server error.' },
  requestFailed: { zhCN: '请求失败', zhTW: '請求失敗', en: 'Request failed.' },
  serverBusy: {
    zhCN: '服务器繁忙，请稍后重试',
    zhTW: '服務器繁忙，請稍後重試',
    en: 'Server is busy. Please try again later.',
  },
  messageService: {
    zhCN: '消息服务暂时不可用，请稍后重试',
    zhTW: '消息服務暫時不可用，請稍後重試',
    en: 'Message service is temporarily unavailable. Please try again later.',
  },
} satisfies Record<string, Texts>

export const failureTexts: Record<Exclude<HttpFailureKind, 'badResponse'>, Texts> = {
  connectionTimeout: {
    zhCN: '连接超时，请检查网络',
    zhTW: '連接超時，請檢查網絡',
    en: 'Connection timed out. Check your network.',
  },
  sendTimeout: {
    zhCN: '发送超时，请检查网络',
    zhTW: '發送超時，請檢查網絡',
    en: 'Request send timed out. Check your network.',
  },
  receiveTimeout: {
    zhCN: '服务器响应超时',
    zhTW: '服務器響應超時',
    en: 'Server response timed out.',
  },
  badCertificate: {
    zhCN: '证书验证失败',
    zhTW: '證書驗證失敗',
    en: 'Certificate validation failed.',
  },
  cancel: { zhCN: '请求已取消', zhTW: '請求已取消', en: 'Request was cancelled.' },
  connectionError: {
    zhCN: '网络连接失败，请检查网络设置',
    zhTW: '網絡連接失敗，請檢查網絡設置',
    en: 'Network connection failed. Check your network settings.',
  },
  unknown: {
    zhCN: '网络异常，请稍后重试',
    zhTW: '網絡異常，請稍後重試',
    en: 'Network error. Please try again later.',
  },
}

/** For replies with an error status and no readable body. */
export const statusTexts: Readonly<Record<number, Texts>> = {
  401: {
    zhCN: '登录已过期，请重新登录',
    zhTW: '登入已過期，請重新登入',
    en: 'Session expired. Please log in again.',
  },
  403: { zhCN: '没有权限', zhTW: '沒有權限', en: 'Permission denied.' },
  404: {
    zhCN: '请求的资源不存在',
    zhTW: '請求的資源不存在',
    en: 'Requested resource not found.',
  },
}
