import type { Container } from '@/core/container/Container'
import { meetingSessionProvider } from '@/domain/meetings/meetingSessionProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Keeps the meeting that the user takes part in up to date. */
export function setupMeetingStateHandlers(container: Container): () => void {
  const session = container.notifier(meetingSessionProvider)
  const socket = container.notifier(webSocketServiceProvider)
  const stops = [
    socket.on('meeting_ended', (event) => {
      const meetingId = event.anyText('meeting_id')
      if (meetingId && meetingId === session.state.meetingId) session.clear()
    }),
    socket.on('meeting_title_updated', (event) => {
      const meetingId = event.anyText('meeting_id')
      const title = event.anyText('title', '')
      if (meetingId && title.trim()) session.updateTitle(meetingId, title)
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
