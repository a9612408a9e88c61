import { notifierProvider, provider } from '@/core/container/provider'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import type { InboxPath } from './AssistantItem'
import { FileAssistantController } from './FileAssistantController'

const POLL_MS = 30_000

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
      const account = ref.watch(accountProvider)
      const api = ref.watch(apiClientProvider)
      const sounds = ref.notifier(notificationSoundServiceProvider)
      const isInFront = () => lifecycle.state === 'resumed'
      const alert = () => void (isInFront() && sounds.playNotification('privateMessage'))
      const controller = new FileAssistantController({ api, inbox, alert })
      if (!account) return controller

      const refresh = () => void controller.refresh()
      const refreshInFront = () => isInFront() && refresh()
      const socket = ref.notifier(webSocketServiceProvider)
      ref.onDispose(socket.on(['file_assistant_changed', 'connected'], refresh))
      ref.onDispose(lifecycle.listen(refreshInFront))
      const poll = setInterval(refreshInFront, POLL_MS)
      ref.onDispose(() => clearInterval(poll))
      refresh()
      return controller
    },
    { releaseAfter: 0 },
  )
}
