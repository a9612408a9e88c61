import type { Texts } from '@/core/i18n/localized'

export const scannerTexts = {
  title: { zhCN: '扫描二维码', zhTW: '掃描二維碼', en: 'Scan QR Code' },
  gallery: { zhCN: '相册识别', zhTW: '相簿識別', en: 'Scan from Gallery' },
  lampOff: { zhCN: '关闭闪光灯', zhTW: '關閉閃光燈', en: 'Turn off flashlight' },
  lampOn: { zhCN: '打开闪光灯', zhTW: '打開閃光燈', en: 'Turn on flashlight' },
  aim: {
    zhCN: '将二维码放入框内即可自动识别',
    zhTW: '將二維碼放入框內即可自動識別',
    en: 'Place the QR code inside the frame to scan',
  },
  hint: {
    zhCN: '支持扫描好友二维码，识别后可直接加好友或查看资料',
    zhTW: '支援掃描好友二維碼，識別後可直接加好友或查看資料',
    en: 'Scan a friend QR code to add them or view their profile',
  },
  retry: { zhCN: '重试', zhTW: '重試', en: 'Retry' },
  unknown: { zhCN: '无法识别', zhTW: '無法識別', en: 'Unable to recognize QR code' },
  failed: {
    zhCN: '识别失败，请重试',
    zhTW: '識別失敗，請重試',
    en: 'Could not scan. Please try again.',
  },
  own: {
    zhCN: '这是你自己的二维码',
    zhTW: '這是你自己的二維碼',
    en: 'This is your own QR code',
  },
  downloadPage: { zhCN: '打开下载页面？', zhTW: '打開下載頁面？', en: 'Open the download page?' },
  viewProfile: { zhCN: '查看资料', zhTW: '查看資料', en: 'View Profile' },
  addContact: { zhCN: '添加好友', zhTW: '新增好友', en: 'Add Contact' },
  loginApproved: {
    zhCN: '已确认登录桌面设备',
    zhTW: '已確認登入桌面裝置',
    en: 'Desktop login approved',
  },
} satisfies Record<string, Texts>

export const cameraProblems = {
  missing: {
    zhCN: '当前设备不支持扫码功能',
    zhTW: '目前裝置不支援掃碼功能',
    en: 'This device does not support QR scanning.',
  },
  refused: {
    zhCN: '相机权限被拒绝，请到系统设置里允许相机权限',
    zhTW: '相機權限被拒絕，請到系統設定允許相機權限',
    en: 'Camera permission denied. Please enable it in system settings.',
  },
  broken: {
    zhCN: '相机初始化失败，请重试或使用相册识别',
    zhTW: '相機初始化失敗，請重試或使用相簿識別',
    en: 'Camera initialization failed. Retry or use gallery recognition.',
  },
} satisfies Record<string, Texts>
