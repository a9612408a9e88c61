import type { ReactNode } from 'react'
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

export interface ComposerTool {
  readonly label: string
  readonly icon: ReactNode
  readonly run: () => void
  /** For tools that stay switched on. */
  readonly isOn?: boolean
}

/** What one can do here besides writing, by the kind of the conversation. */
export function useComposerTools(): readonly ComposerTool[] {
  const { chatId, chatType } = useConversation()
  const isSelf = useWatch(knownChatProvider(chatId), (chat) => chat.isSelf)
  const startCall = useStartCall()
  const startMeeting = useStartMeeting()
  const burnAfterRead = useBurnAfterReadTool()
  if (isSelf) return []
  const meeting = { label: text('meeting'), icon: <MeetingIcon />, run: () => void startMeeting() }
  const calls = [
    { label: text('video_call'), icon: <VideoIcon />, run: () => startCall('video') },
    { label: text('voice_call'), icon: <CallIcon />, run: () => startCall('voice') },
  ]
  const tools = { private: calls, group: [meeting], channel: [] }[chatType]
  return burnAfterRead ? [...tools, burnAfterRead] : tools
}

/** Missing while the server does not allow it. */
function useBurnAfterReadTool(): ComposerTool | undefined {
  const { chatId } = useConversation()
  const isAllowed = useWatch(
    systemSettingsProvider,
    ({ value }) => value?.burnAfterReadEnabled ?? true,
  )
  const isOn = useWatch(burnAfterReadProvider(chatId))
  const burnAfterRead = useNotifier(burnAfterReadProvider(chatId))
  if (!isAllowed) return undefined
  return {
    label: text('burn_after_read_message'),
    icon: <FlameIcon />,
    run: () => burnAfterRead.toggle(),
    isOn,
  }
}
