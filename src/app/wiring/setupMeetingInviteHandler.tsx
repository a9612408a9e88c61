import { MeetingInvitationDialog } from '@/app/dialogs/MeetingInvitationDialog'
import type { Container } from '@/core/container/Container'
import type { Fields } from '@/core/utils/json'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { showDialog } from '@/shared/widgets/showDialog'
import { isOpenChat } from './isOpenChat'
import { onFrame } from './onFrame'

/** Asks once for each meeting and inviter whether the user wants to join. */
export function setupMeetingInviteHandler(container: Container): () => void {
  const shown = new Set<string>()
  return onFrame(container, 'meeting_invite', (frame) => {
    const meetingId = frame.anyText('meeting_id', '')
    // The open conversation shows the invitation itself.
    if (!meetingId || isOpenChat(container, frame.anyText('chat_id'))) return
    const key = `${meetingId}:${frame.anyText('inviter_id', '')}`
    if (shown.has(key)) return
    shown.add(key)
    void invite(container, meetingId, frame)
  })
}

async function invite(container: Container, meetingId: string, frame: Fields): Promise<void> {
  const joins = await showDialog<boolean>(
    <MeetingInvitationDialog
      inviter={frame.anyText('inviter_name')}
      title={frame.anyText('title', '')}
      isVoice={frame.anyText('meeting_type') === 'voice'}
    />,
  )
  if (joins) void container.notifier(appRouterProvider).push(locationFor('meeting', { meetingId }))
}
