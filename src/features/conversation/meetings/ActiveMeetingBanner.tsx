import { useWatch } from '../../../core/container/react'
import { activeMeetingProvider } from '../providers/activeMeetingProvider'
import { useConversation } from '../widgets/ConversationScope'

/** Tells members of a group that a meeting is being held. */
export function ActiveMeetingBanner() {
  const { chatId } = useConversation()
  const meeting = useWatch(activeMeetingProvider(chatId))
  return meeting ? <div>{meeting.title}</div> : null
}
