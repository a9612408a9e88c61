import { notifierProvider, provider } from '@/core/container/provider'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import type { InboxPath } from './AssistantItem'
import { FileAssistantController } from './FileAssistantController'
import { followInbox } from './followInbox'

/** Files and texts that the user moves between their own devices. */
export const fileAssistantProvider = inboxProvider('/chat/file-assistant')

/** What the user keeps for themselves. */
export const selfChatProvider = inboxProvider('/chat/self-chat')

/** In both. */
export const unreadFilesProvider = provider(
  (ref) =>
    ref.watch(fileAssistantProvider, ({ unreadCount }) => unreadCount) +
    ref.watch(selfChatProvider, ({ unreadCount }) => unreadCount),
  { releaseAfter: 0 },
)

/** Kept current while it is followed; empty when nobody is signed in. */
function inboxProvider(inbox: InboxPath) {
  return notifierProvider(
    (ref) => {
      const sounds = ref.notifier(notificationSoundServiceProvider)
      const alert = () => {
        if (lifecycle.state === 'resumed') void sounds.playNotification('privateMessage')
      }
      const api = ref.watch(apiClientProvider)
      const controller = new FileAssistantController({ api, inbox, alert })
      if (ref.watch(accountProvider)) followInbox(ref, () => void controller.refresh())
      return controller
    },
    { releaseAfter: 0 },
  )
}
