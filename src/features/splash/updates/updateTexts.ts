export const updateTexts = {
  newVersion: { zhCN: '检测到新版本', zhTW: '偵測到新版本', en: 'New Version Available' },
  current: {
    zhCN: '当前版本：{version}',
    zhTW: '目前版本：{version}',
    en: 'Current version: {version}',
  },
  target: {
    zhCN: '目标版本：{version}',
    zhTW: '目標版本：{version}',
    en: 'Target version: {version}',
  },
  patchVersion: {
    zhCN: '补丁版本：{version}',
    zhTW: '補丁版本：{version}',
    en: 'Patch version: {version}',
  },
  later: { zhCN: '稍后', zhTW: '稍後', en: 'Later' },
  update: { zhCN: '立即更新', zhTW: '立即更新', en: 'Update Now' },
  understood: { zhCN: '我知道了', zhTW: '我知道了', en: 'OK' },
  checkAgain: { zhCN: '重新检查', zhTW: '重新檢查', en: 'Check Again' },
  isUpdated: {
    zhCN: '我已完成更新，重新检查',
    zhTW: '我已完成更新，重新檢查',
    en: 'I have updated, check again',
  },
  opened: {
    title: { zhCN: '已打开更新地址', zhTW: '已開啟更新位址', en: 'Update Link Opened' },
    message: {
      zhCN: '请在打开的页面中完成版本更新。',
      zhTW: '請在開啟的頁面中完成版本更新。',
      en: 'Complete the version update on the page that was opened.',
    },
  },
  notOpened: {
    title: { zhCN: '打开更新地址失败', zhTW: '開啟更新位址失敗', en: 'Failed to Open Update Link' },
    message: {
      zhCN: '系统未能打开更新地址，请检查网络后重试。',
      zhTW: '系統未能開啟更新位址，請檢查網路後重試。',
      en: 'The system could not open the update link. Check the network and try again.',
    },
  },
  mandatory: {
    title: { zhCN: '必须更新', zhTW: '必須更新', en: 'Required Update' },
    body: {
      zhCN: '当前设备有一个必须安装的热更新。',
      zhTW: '目前裝置有一個必須安裝的熱更新。',
      en: 'This device has a required hot update that must be installed.',
    },
  },
  optional: {
    title: { zhCN: '检测到更新', zhTW: '偵測到更新', en: 'Update Available' },
    body: {
      zhCN: '检测到新的热更新，您可以现在安装，也可以稍后处理。',
      zhTW: '偵測到新的熱更新，您可以現在安裝，也可以稍後處理。',
      en: 'A new hot update is available. You can install it now or handle it later.',
    },
  },
}
