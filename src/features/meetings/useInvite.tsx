import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { inviteToMeeting } from '@/domain/meetings/meetingActions'
import { useTopCheck } from '@/shared/router/page'
import { showSheet } from '@/shared/widgets/showDialog'
import { MeetingInvitePicker } from './MeetingInvitePicker'
import { findGuests } from './meetingGuests'
import { useMeeting } from './meetingScope'

/**
 * Lets the host ask more members of the group into the meeting.
 * @param openedFrom the group, when the page was opened from it
 */
export function useInvite(openedFrom: string): () => Promise<void> {
  const meeting = useMeeting()
  const container = useContainer()
  const isOnTop = useTopCheck()
  return async () => {
    const { detail, task } = meeting.state
    const chatId = openedFrom.trim() || (detail?.chatId?.trim() ?? '')
    if (task) return
    if (!chatId) return AppSnackBar.show(localized(texts.noGroup))
    const members = await findGuests(container, chatId)
    // The page has closed, or a second tap was faster.
    if (!isOnTop()) return
    if (!members) return AppSnackBar.show(localized(texts.noMembers))

    const listed = new Set(meeting.state.detail?.participants.map(({ userId }) => userId))
    const candidates = members.filter(({ userId }) => !listed.has(userId))
    if (candidates.length === 0) return AppSnackBar.show(localized(texts.nobody))
    const guests = await showSheet<readonly string[]>(
      <MeetingInvitePicker candidates={candidates} action={texts.invite} />,
    )
    if (guests && guests.length > 0) await inviteToMeeting(meeting, guests)
  }
}

const texts = {
  noGroup: {
    zhCN: '当前会议未绑定群聊，无法从成员列表邀请',
    zhTW: '目前會議未綁定群聊，無法從成員列表邀請',
    en: 'This meeting is not linked to a group chat, so members cannot be invited from the member list.',
  },
  noMembers: {
    zhCN: '加载群成员失败，请稍后重试',
    zhTW: '載入群成員失敗，請稍後重試',
    en: 'Failed to load group members. Please try again later.',
  },
  nobody: {
    zhCN: '暂无可邀请成员（群成员已全部在会议中）',
    zhTW: '暫無可邀請成員（群成員已全部在會議中）',
    en: 'No members are available to invite. All group members are already in the meeting.',
  },
  invite: { zhCN: '邀请({count})', zhTW: '邀請({count})', en: 'Invite ({count})' },
} satisfies Record<string, Texts>
