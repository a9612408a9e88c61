import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import CallIcon from '~icons/ic/outline-call'
import MeetingIcon from '~icons/ic/outline-groups'
import VideoIcon from '~icons/ic/outline-videocam'
import { useConversation } from '../ConversationScope'
import { knownChatProvider } from '../knownChatProvider'
import { useStartCall } from '../meetings/useStartCall'
import { useStartMeeting } from '../meetings/useStartMeeting'

export interface ComposerTool {
  readonly label: string
  readonly icon: ReactNode
  readonly run: () => void
}

/** What one can do here besides writing, by the kind of the conversation. */
export function useComposerTools(): readonly ComposerTool[] {
  const { chatId, chatType } = useConversation()
  const isSelf = useWatch(knownChatProvider(chatId), (chat) => chat.isSelf)
  const startCall = useStartCall()
  const startMeeting = useStartMeeting()
  if (chatType === 'group') {
    return [{ label: text('meeting'), icon: <MeetingIcon />, run: () => void startMeeting() }]
  }
  if (chatType !== 'private' || isSelf) return []
  return [
    { label: text('video_call'), icon: <VideoIcon />, run: () => startCall('video') },
    { label: text('voice_call'), icon: <CallIcon />, run: () => startCall('voice') },
  ]
}
