import type { Ref } from '@/core/container/Ref'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'

const POLL_MS = 30_000

/** Loads now, whenever another device may have changed something, and every half minute in front of the user. */
export function followInbox(ref: Ref, refresh: () => void): void {
  const refreshInFront = () => lifecycle.state === 'resumed' && refresh()
  const refreshAnew = () => {
    ref.read(apiClientProvider).noticeChange()
    refresh()
  }
  const socket = ref.notifier(webSocketServiceProvider)
  ref.onDispose(socket.on(['file_assistant_changed', 'connected'], refreshAnew))
  ref.onDispose(lifecycle.listen(refreshInFront))
  const poll = setInterval(refreshInFront, POLL_MS)
  ref.onDispose(() => clearInterval(poll))
  refresh()
}
