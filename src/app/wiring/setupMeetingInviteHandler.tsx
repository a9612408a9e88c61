import { MeetingInvitationDialog } from '@/app/dialogs/MeetingInvitationDialog'
import type { Container } from '@/core/container/Container'
import type { Fields } from '@/core/utils/json'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import { meetingQuestionsProvider } from '@/domain/meetings/meetingQuestionsProvider'
import { meetingSessionProvider } from '@/domain/meetings/meetingSessionProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { showDialog } from '@/shared/widgets/showDialog'
import { isOpenChat } from './isOpenChat'

/** Asks once for each meeting and inviter whether the user wants to join. */
export function setupMeetingInviteHandler(container: Container): () => void {
  const shown = new Set<string>()
  return container.notifier(webSocketServiceProvider).on('meeting_invite', (event) => {
    const meetingId = event.anyText('meeting_id', '')
    // The open conversation shows the invitation itself.
    if (!meetingId || isOpenChat(container, event.anyText('chat_id'))) return
    if (container.read(meetingSessionProvider).meetingId === meetingId) return
    const key = `${meetingId}:${event.anyText('inviter_id', '')}`
    if (shown.has(key)) return
    shown.add(key)
    void invite(container, meetingId, event)
  })
}

async function invite(container: Container, meetingId: string, event: Fields): Promise<void> {
  const invitation = (
    <MeetingInvitationDialog
      inviter={publicIdentityValue(event.anyText('inviter_name'))}
      title={event.anyText('title', '')}
      isVoice={event.anyText('meeting_type') === 'voice'}
    />
  )
  const joins = await container
    .read(meetingQuestionsProvider)
    .ask(meetingId, (signal) => showDialog<boolean>(invitation, { signal }))
  if (joins) void container.notifier(appRouterProvider).push(locationFor('meeting', { meetingId }))
}
