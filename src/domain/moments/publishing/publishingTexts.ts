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
  notPublished: {
    zhCN: '发布失败，请重试',
    zhTW: '發布失敗，請重試',
    en: 'Failed to publish. Please try again.',
  },
  unclear: {
    zhCN: '网络异常，暂时无法确认是否已发布。再次发布前会先核对，不会重复',
    zhTW: '網路異常，暫時無法確認是否已發佈。再次發佈前會先核對，不會重複',
    en: 'No answer from the server. It may be posted already: posting again checks that first.',
  },
  earlier: {
    zhCN: '修改前的内容已经发布，这里保留了修改后的内容',
    zhTW: '修改前的內容已經發佈，這裡保留了修改後的內容',
    en: 'It was posted before you changed it. Your changes are still here.',
  },
} satisfies Record<string, Texts>
