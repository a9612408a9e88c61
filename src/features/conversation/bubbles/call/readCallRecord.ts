import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'

export interface CallRecord {
  readonly isVideo: boolean
  /** What became of it, or how long it took. */
  readonly words: string
  /** They have not spoken. */
  readonly isMissed: boolean
}

/** Minutes and seconds, and hours before them, at the very end. */
const DURATION = /(?:\d+:)?\d+:\d+$/

const noAnswer: Texts = { zhCN: '未接通', zhTW: '未接通', en: 'No answer' }
const missed: Texts = { zhCN: '未接听', zhTW: '未接聽', en: 'Missed' }

/** The server tells how a call went in words, of which these count before any duration. */
const refusals: readonly (readonly [words: RegExp, text: () => string])[] = [
  [/取消|cancell?ed/, () => localized({ zhCN: '已取消', zhTW: '已取消', en: 'Cancelled' })],
  [/对方忙|對方忙|busy/, () => localized({ zhCN: '对方忙', zhTW: '對方忙', en: 'Busy' })],
  [/拒绝|拒絕|declined/, () => text('call_declined')],
]

export const isVideoCall = (content: string): boolean => /视频|視訊|video/i.test(content)

/** What a call message tells, in the user's language. */
export function readCallRecord(content: string, isMe: boolean): CallRecord {
  const record = content.trim()
  const words = record.toLowerCase()
  const isVideo = isVideoCall(words)
  const label = text(isVideo ? 'video_call' : 'voice_call')
  const missedBecause = (reason: string) => ({
    isVideo,
    words: `${label} ${reason}`,
    isMissed: true,
  })

  const refusal = refusals.find(([pattern]) => pattern.test(words))
  if (refusal) return missedBecause(refusal[1]())
  const [duration] = DURATION.exec(record) ?? []
  if (duration && /[1-9]/.test(duration)) {
    return { isVideo, words: `${label} ${duration}`, isMissed: false }
  }
  if (duration || /无应答|無應答|no answer/.test(words)) {
    return missedBecause(localized(isMe ? noAnswer : missed))
  }
  if (/未接|missed/.test(words)) return missedBecause(localized(missed))
  const isCall = isVideo || /语音|語音|voice/.test(words)
  return { isVideo, words: isCall ? label : content, isMissed: false }
}
