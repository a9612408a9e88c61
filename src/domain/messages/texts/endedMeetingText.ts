import { localized } from '@/core/i18n/localized'
import { type SystemText, systemText } from './systemTexts'

export const meetingKind = (isVoice: boolean): string =>
  systemText(isVoice ? 'voiceMeeting' : 'videoMeeting')

export function withTitle(text: string, title: string): string {
  return title ? text + localized({ zhCN: '：', zhTW: '：', en: ': ' }) + title : text
}

/** Why a meeting ended, by the server's code or its Chinese words; the usual end needs no reason. */
const causes = new Map<string, SystemText>([
  ['rtc_join_failed', 'connectionFailed'],
  ['连接失败', 'connectionFailed'],
  ['host_left', 'hostLeft'],
  ['主持人已离开', 'hostLeft'],
  ['empty_room', 'everyoneLeft'],
  ['成员已全部离开', 'everyoneLeft'],
])

export function endedMeetingText(meeting: string, reason: string, title: string): string {
  const ended = systemText('meetingEnded', { meeting })
  const cause = causes.get(reason)
  if (title || !cause) return withTitle(ended, title)
  const why = systemText(cause)
  return ended + localized({ zhCN: `（${why}）`, zhTW: `（${why}）`, en: ` (${why})` })
}
