import type { Texts } from '@/core/i18n/localized'

/** What is counted below a moment. */
export const countTexts = {
  likes: { zhCN: '赞', zhTW: '讚', en: 'Likes' },
  comments: { zhCN: '评论', zhTW: '評論', en: 'Comments' },
} satisfies Record<string, Texts>
