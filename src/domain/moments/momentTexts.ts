import type { Texts } from '@/core/i18n/localized'

export const momentTexts = {
  loadFailed: {
    zhCN: '加载动态失败，请稍后重试',
    zhTW: '載入動態失敗，請稍後重試',
    en: 'Failed to load moments. Please try again later.',
  },
  commentFailed: { zhCN: '评论失败', zhTW: '留言失敗', en: 'Comment failed' },
  noSuchAudience: {
    zhCN: '暂不支持该可见范围，请重新选择',
    zhTW: '暫不支援此可見範圍，請重新選擇',
    en: 'This audience is not supported. Choose another audience.',
  },
  publishFailed: {
    zhCN: '发布失败，请重试',
    zhTW: '發布失敗，請重試',
    en: 'Post failed. Please try again.',
  },
  held: { zhCN: '动态已提交审核', zhTW: '動態已提交審核', en: 'Post submitted for review' },
  published: { zhCN: '发布成功', zhTW: '發布成功', en: 'Posted successfully' },
  unavailable: {
    zhCN: '动态暂不可用，请刷新后重试',
    zhTW: '動態暫不可用，請重新整理後再試',
    en: 'Post unavailable. Refresh and try again.',
  },
  actionFailed: { zhCN: '操作失败', zhTW: '操作失敗', en: 'Action failed' },
  deleteFailed: { zhCN: '删除失败', zhTW: '刪除失敗', en: 'Delete failed' },
  blockFailed: { zhCN: '屏蔽失败', zhTW: '封鎖失敗', en: 'Failed to block' },
  reportFailed: {
    zhCN: '举报失败，请重试',
    zhTW: '檢舉失敗，請重試',
    en: 'Report failed. Please try again.',
  },
} satisfies Record<string, Texts>
