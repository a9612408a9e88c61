import type { Texts } from '@/core/i18n/localized'

/** Why a message cannot be encrypted or opened. */
export const e2eeTexts = {
  registrationFailed: {
    zhCN: '注册设备密钥失败',
    zhTW: '註冊裝置金鑰失敗',
    en: 'Failed to register the device key',
  },
  keysUnreadable: {
    zhCN: '读取会话密钥失败',
    zhTW: '讀取會話金鑰失敗',
    en: 'Failed to read the conversation key',
  },
  noDevices: {
    zhCN: '当前会话没有可用的加密设备',
    zhTW: '目前會話沒有可用的加密裝置',
    en: 'No encryption-capable devices are available in this conversation',
  },
  oldDevices: {
    zhCN: '会话内仍有设备未升级到加密版本，请先更新客户端后再发送',
    zhTW: '會話內仍有裝置尚未升級到加密版本，請先更新客戶端後再發送',
    en: 'Some devices in this conversation have not been upgraded for encryption yet. Update the clients first and try again',
  },
  packagingFailed: {
    zhCN: '加密封装失败，请稍后重试',
    zhTW: '加密封裝失敗，請稍後重試',
    en: 'Failed to package the encrypted message. Please try again later',
  },
  badSignature: {
    zhCN: '消息签名校验失败',
    zhTW: '訊息簽章校驗失敗',
    en: 'Message signature verification failed',
  },
} satisfies Record<string, Texts>
