import type { Texts } from '@/core/i18n/localized'
import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'

/** What can be made, in the choice before the page and above it. */
export const composeTexts: Readonly<Record<MomentComposeKind, Texts>> = {
  photos: { zhCN: '发布图文', zhTW: '發佈圖文', en: 'Post text or photos' },
  video: { zhCN: '发布视频', zhTW: '發佈影片', en: 'Post video' },
}
