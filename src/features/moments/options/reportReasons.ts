import type { Texts } from '@/core/i18n/localized'

/** Why somebody reports a moment; the server gets the words that the user has seen. */
export const reportReasons: readonly Texts[] = [
  { zhCN: '垃圾广告', zhTW: '垃圾廣告', en: 'Spam or Ads' },
  { zhCN: '色情低俗', zhTW: '色情低俗', en: 'Explicit or Inappropriate' },
  { zhCN: '政治敏感', zhTW: '政治敏感', en: 'Sensitive Political Content' },
  { zhCN: '违法信息', zhTW: '違法資訊', en: 'Illegal Content' },
  { zhCN: '人身攻击', zhTW: '人身攻擊', en: 'Harassment or Abuse' },
  { zhCN: '其他', zhTW: '其他', en: 'Other' },
]
