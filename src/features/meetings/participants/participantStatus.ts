import { localized, type Texts } from '@/core/i18n/localized'
import type { MeetingParticipant } from '@/domain/meetings/MeetingParticipant'

const words: Readonly<Record<string, Texts>> = {
  joined: { zhCN: '已加入', zhTW: '已加入', en: 'Joined' },
  invited: { zhCN: '已邀请', zhTW: '已邀請', en: 'Invited' },
  left: { zhCN: '已离开', zhTW: '已離開', en: 'Left' },
  kicked: { zhCN: '已移出', zhTW: '已移出', en: 'Removed' },
}
const muted = { zhCN: '音频静音', zhTW: '音訊靜音', en: 'Audio Muted' }
const unseen = { zhCN: '视频关闭', zhTW: '視訊關閉', en: 'Video Off' }

/** Whether somebody is there, and what the host has switched off. */
export function participantStatus(
  person: Pick<MeetingParticipant, 'status' | 'mutedAudio' | 'mutedVideo'>,
): string {
  const word = words[person.status]
  const parts = [word ? localized(word) : person.status]
  if (person.mutedAudio) parts.push(localized(muted))
  if (person.mutedVideo) parts.push(localized(unseen))
  return parts.join(' / ')
}
