import type { Container } from '@/core/container/Container'
import { meetingQuestionsProvider } from '@/domain/meetings/meetingQuestionsProvider'
import { meetingSessionProvider } from '@/domain/meetings/meetingSessionProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Keeps the meeting that the user takes part in up to date, and all questions about meetings. */
export function setupMeetingStateHandlers(container: Container): () => void {
  const session = container.notifier(meetingSessionProvider)
  const questions = container.read(meetingQuestionsProvider)
  const socket = container.notifier(webSocketServiceProvider)
  const stops = [
    socket.on('meeting_ended', (event) => {
      const meetingId = event.anyText('meeting_id', '')
      questions.takeBack(meetingId)
      session.release(meetingId)
    }),
    socket.on('reconnected', () => void questions.takeBackEnded()),
    container.listen(accountProvider, () => questions.takeAllBack()),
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
