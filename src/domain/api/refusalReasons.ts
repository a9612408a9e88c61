import type { Texts } from '@/core/i18n/localized'

/** Why a message does not go out, as the client says it. */
export const refusalReasons = {
  onlyAdmins: {
    zhCN: '仅管理员可发布内容',
    zhTW: '僅管理員可發布內容',
    en: 'Only admins can post',
  },
  allMuted: {
    zhCN: '全员禁言中',
    zhTW: '全員禁言中',
    en: 'Group is muted for all members',
  },
  muted: { zhCN: '您已被禁言', zhTW: '您已被禁言', en: 'You have been muted' },
  noMedia: {
    zhCN: '该群已禁止成员发送图片、视频和文件',
    zhTW: '該群已禁止成員傳送圖片、影片和檔案',
    en: 'Members cannot send photos, videos or files in this group.',
  },
  noLinks: {
    zhCN: '该群已禁止成员发送链接',
    zhTW: '該群已禁止成員傳送連結',
    en: 'Members cannot send links in this group.',
  },
  linkRuleUnknown: {
    zhCN: '未能确认链接发送权限，请重试',
    zhTW: '未能確認連結傳送權限，請重試',
    en: 'Unable to verify link permissions. Please try again.',
  },
  countdownOffline: {
    zhCN: '请联网后发送倒计时',
    zhTW: '請連線後發送倒數計時',
    en: 'Connect to the internet to send a countdown.',
  },
  countdownUnconfirmed: {
    zhCN: '未能确认倒计时已发送，请检查网络和聊天记录',
    zhTW: '未能確認倒數計時已發送，請檢查網路和聊天記錄',
    en: 'Countdown delivery not confirmed. Check your connection and chat.',
  },
} satisfies Record<string, Texts>
