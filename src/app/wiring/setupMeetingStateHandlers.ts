import type { Container } from '@/core/container/Container'
import { meetingSessionProvider } from '@/features/notBuiltYet/calls'
import { onFrame } from './onFrame'

/** Keeps the meeting that the user takes part in up to date. */
export function setupMeetingStateHandlers(container: Container): () => void {
  const session = container.notifier(meetingSessionProvider)
  const stops = [
    onFrame(container, 'meeting_ended', (frame) => {
      const meetingId = frame.anyText('meeting_id')
      if (meetingId && meetingId === session.state.meetingId) session.clear()
    }),
    onFrame(container, 'meeting_title_updated', (frame) => {
      const meetingId = frame.anyText('meeting_id')
      const title = frame.anyText('title', '')
      if (meetingId && title.trim()) session.updateTitle(meetingId, title)
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
