import { localized, type Texts } from '@/core/i18n/localized'
import { chatPreviewLabel } from './chatPreviewLabel'

/** Words by which a call record tells its outcome, in the order in which they count. */
const statuses: readonly { readonly words: readonly string[]; readonly texts: Texts }[] = [
  {
    words: ['busy', '对方忙', '對方忙'],
    texts: { zhCN: '对方忙', zhTW: '對方忙', en: 'Busy' },
  },
  {
    words: ['declined', '拒绝', '拒絕'],
    texts: { zhCN: '已拒绝', zhTW: '已拒絕', en: 'Declined' },
  },
  {
    words: ['cancelled', 'canceled', '取消'],
    texts: { zhCN: '已取消', zhTW: '已取消', en: 'Cancelled' },
  },
  {
    words: ['no answer', 'missed', '无应答', '無應答', '未接'],
    texts: { zhCN: '未接听', zhTW: '未接聽', en: 'Missed call' },
  },
  {
    words: ['video', '视频', '視訊'],
    texts: { zhCN: '视频通话', zhTW: '視訊通話', en: 'Video call' },
  },
  {
    words: ['voice', '语音', '語音'],
    texts: { zhCN: '语音通话', zhTW: '語音通話', en: 'Voice call' },
  },
]

/** The outcome of a call in the user's language, and how long it took. */
export function localizedCallPreview(text = ''): string {
  const record = text.trim()
  if (!record) return chatPreviewLabel('call')
  const words = record.toLowerCase()
  const status = statuses.find((known) => known.words.some((word) => words.includes(word)))
  if (!status) return record
  const duration = /\d{1,2}:\d{2}(?::\d{2})?/.exec(record)?.[0]
  return duration ? `${localized(status.texts)} ${duration}` : localized(status.texts)
}
