import type { Texts } from '@/core/i18n/localized'

export const publishingTexts = {
  closed: {
    zhCN: '管理员已关闭朋友圈发布，仅支持浏览',
    zhTW: '廣場發佈功能已關閉，僅支援瀏覽',
    en: 'Posting is disabled. Browse only.',
  },
  notUploaded: {
    zhCN: '上传失败，请重试',
    zhTW: '上傳失敗，請重試',
    en: 'Upload failed. Please try again.',
  },
  unclear: {
    zhCN: '网络异常，暂时无法确认动态是否已发布。再次发布前会先核对，不会重复',
    zhTW: '網路異常，暫時無法確認動態是否已發佈。再次發佈前會先核對，不會重複',
    en: 'No answer: your moment may be posted already. Posting it again checks that first.',
  },
  earlier: {
    zhCN: '动态在修改前已经发布，修改后的内容已保留',
    zhTW: '動態在修改前已經發佈，修改後的內容已保留',
    en: 'Your moment was posted as it was before you changed it. Your changes are kept.',
  },
} satisfies Record<string, Texts>
