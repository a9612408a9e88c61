import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import type { MeetingType } from '@/domain/meetings/MeetingService'
import { meetingServiceProvider } from '@/domain/meetings/meetingServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { MeetingInvitePicker } from '@/features/meetings/MeetingInvitePicker'
import { findGuests } from '@/features/meetings/meetingGuests'
import { useRouter } from '@/shared/router/appRouterProvider'
import { showSheet } from '@/shared/widgets/showDialog'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { displayServerMessage } from '../displayServerMessage'
import { activeMeetingProvider } from './activeMeetingProvider'
import { MeetingTypeSheet } from './MeetingTypeSheet'
import { meetingLocation } from './meetingLocation'

/** Lets the user hold a meeting in this group: asks of which kind and with whom, and opens it. */
export function useStartMeeting(): () => Promise<void> {
  const { chatId, chatType, name } = useConversation()
  const container = useContainer()
  const router = useRouter()
  const conversation = useNotifier(conversationProvider(chatId))

  return async () => {
    if (chatType !== 'group') return
    const guard = conversation.captureChat()
    const type = await showSheet<MeetingType>(<MeetingTypeSheet />)
    if (!type || guard.stale) return
    const candidates = await findGuests(container, chatId)
    if (guard.stale) return
    if (!candidates) return AppSnackBar.show(localized(noMembers))
    const guests = await chooseGuests(candidates)
    if (!guests || guard.stale) return

    const groupName = name || container.read(chatDetailProvider(chatId)).value?.name || ''
    const meetings = container.read(meetingServiceProvider)
    const { code, data, message } = await meetings.createMeeting(chatId, guests, type, groupName)
    if (guard.stale) return
    if (code !== 0 || !data) return AppSnackBar.show(displayServerMessage(message, notStarted))
    const { meetingId, title } = data
    const hostName = container.read(authServiceProvider).user?.nickname ?? ''
    container.notifier(activeMeetingProvider(chatId)).begin({ meetingId, title, hostName })
    void router.push(meetingLocation(meetingId, { chatId, name: groupName }))
  }
}

/** Answers nobody at once when there is nobody to ask for. */
async function chooseGuests(candidates: readonly ChatMember[]) {
  if (candidates.length === 0) return []
  return showSheet<readonly string[]>(
    <MeetingInvitePicker candidates={candidates} action={start} />,
  )
}

const start = { zhCN: '发起', zhTW: '發起', en: 'Start' }
const noMembers = {
  zhCN: '加载群成员失败',
  zhTW: '載入群成員失敗',
  en: 'Failed to load group members',
}
const notStarted = {
  zhCN: '发起会议失败',
  zhTW: '發起會議失敗',
  en: 'Failed to start the meeting',
}
