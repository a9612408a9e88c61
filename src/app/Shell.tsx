import { useEffect } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { CallOverlayWrapper } from '@/features/calls/CallOverlayWrapper'
import { HomePage } from '@/features/home/HomePage'
import { MeetingOverlayWrapper } from '@/features/meetings/MeetingOverlayWrapper'
import { inboxShownProvider } from './inboxShownProvider'
import { liveProvider } from './liveProvider'

/** An inbox that does not come holds up nothing else for longer. */
const PATIENCE_MS = 3_000

/** The tabs, and all that runs beside them. */
export function Shell() {
  const container = useContainer()
  useEffect(() => container.notifier(liveProvider), [container])
  const isInboxThere = useWatch(
    chatListProvider,
    ({ isInitialized, allChats }) => isInitialized || allChats.length > 0,
  )
  useEffect(() => {
    const tell = () => container.notifier(inboxShownProvider).set(true)
    const timer = setTimeout(tell, isInboxThere ? 0 : PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [container, isInboxThere])
  return (
    <MeetingOverlayWrapper>
      <CallOverlayWrapper>
        <HomePage />
      </CallOverlayWrapper>
    </MeetingOverlayWrapper>
  )
}
