import type { Texts } from '@/core/i18n/localized'

export const favoriteTexts = {
  title: { zhCN: '收藏 ({count})', zhTW: '收藏 ({count})', en: 'Favorites ({count})' },
  refresh: { zhCN: '刷新', zhTW: '重新整理', en: 'Refresh' },
  none: { zhCN: '还没有收藏的消息', zhTW: '還沒有收藏的訊息', en: 'No saved messages yet' },
  howTo: {
    zhCN: '长按消息后点击“收藏”即可保存',
    zhTW: '長按訊息後點擊「收藏」即可保存',
    en: 'Long press a message and tap "Favorite" to save it',
  },
  notRead: {
    zhCN: '收藏读取失败，请重试',
    zhTW: '收藏讀取失敗，請重試',
    en: 'Could not read your favorites. Please try again.',
  },
  unnamedChat: { zhCN: '未命名会话', zhTW: '未命名會話', en: 'Unnamed Chat' },
  savedPlace: { zhCN: '位置收藏', zhTW: '位置收藏', en: 'Saved Location' },
  remove: { zhCN: '删除收藏', zhTW: '刪除收藏', en: 'Delete Favorite' },
  question: {
    zhCN: '确定删除这条收藏吗？',
    zhTW: '確定刪除這條收藏嗎？',
    en: 'Delete this favorite?',
  },
  delete: { zhCN: '删除', zhTW: '刪除', en: 'Delete' },
  removed: { zhCN: '已移出收藏', zhTW: '已移出收藏', en: 'Removed from favorites' },
  notRemoved: {
    zhCN: '删除失败，请重试',
    zhTW: '刪除失敗，請重試',
    en: 'Could not delete it. Please try again.',
  },
  viewPhoto: { zhCN: '查看图片', zhTW: '查看圖片', en: 'View photo' },
  playVideo: { zhCN: '播放视频', zhTW: '播放影片', en: 'Play video' },
  openPlace: { zhCN: '打开位置', zhTW: '打開位置', en: 'Open Location' },
  copy: { zhCN: '复制', zhTW: '複製', en: 'Copy' },
  copied: { zhCN: '已复制收藏内容', zhTW: '已複製收藏內容', en: 'Favorite content copied' },
  videoGone: { zhCN: '视频已不可用', zhTW: '影片已無法使用', en: 'Video unavailable' },
  photoGone: { zhCN: '图片已不可用', zhTW: '圖片已無法使用', en: 'Image unavailable' },
} satisfies Record<string, Texts>
