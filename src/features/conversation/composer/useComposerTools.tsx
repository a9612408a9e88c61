import { useNotifier, useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import CallIcon from '~icons/ic/outline-call'
import MeetingIcon from '~icons/ic/outline-groups'
import VideoIcon from '~icons/ic/outline-videocam'
import FlameIcon from '~icons/ic/round-local-fire-department'
import { useConversation } from '../ConversationScope'
import { knownChatProvider } from '../knownChatProvider'
import { useStartCall } from '../meetings/useStartCall'
import { useStartMeeting } from '../meetings/useStartMeeting'
import { burnAfterReadProvider } from './burnAfterReadProvider'
import type { ComposerTool } from './ComposerTool'
import { useMediaTools } from './media/useMediaTools'

/** What one can do here besides writing, by the kind of the conversation. */
export function useComposerTools(): readonly ComposerTool[] {
  const { chatId, chatType } = useConversation()
  const isSelf = useWatch(knownChatProvider(chatId), (chat) => chat.isSelf)
  const startCall = useStartCall()
  const startMeeting = useStartMeeting()
  const media = useMediaTools()
  const burnAfterRead = useBurnAfterReadTool()
  const meeting = { label: text('meeting'), icon: <MeetingIcon />, run: () => void startMeeting() }
  const calls = [
    { label: text('video_call'), icon: <VideoIcon />, run: () => startCall('video') },
    { label: text('voice_call'), icon: <CallIcon />, run: () => startCall('voice') },
  ]
  if (isSelf) return media
  const talk = { private: calls, group: [meeting], channel: [] }[chatType]
  return [...media, ...talk, ...burnAfterRead]
}

/** Missing while the server does not allow it. */
function useBurnAfterReadTool(): readonly ComposerTool[] {
  const { chatId } = useConversation()
  const isAllowed = useWatch(
    systemSettingsProvider,
    ({ value }) => value?.burnAfterReadEnabled ?? true,
  )
  const isOn = useWatch(burnAfterReadProvider(chatId))
  const burnAfterRead = useNotifier(burnAfterReadProvider(chatId))
  if (!isAllowed) return []
  const label = text('burn_after_read_message')
  return [{ label, icon: <FlameIcon />, run: () => burnAfterRead.toggle(), isOn }]
}
