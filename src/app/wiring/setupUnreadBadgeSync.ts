import { unreadCountProvider } from '@/app/unreadCountProvider'
import type { Container } from '@/core/container/Container'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { inboxUnreadProvider } from '@/domain/chats/inboxUnreadProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { setLauncherBadge } from '@/platform/setLauncherBadge'

/** Shows the number of unread messages on the launcher's icon and in the tab's title. */
export function setupUnreadBadgeSync(container: Container): () => void {
  // Whoever comes back to another tab sees the number, too.
  const count = (account: string) => {
    if (account) void container.notifier(chatListProvider).initialize()
  }
  const show = (unread: number) => {
    container.notifier(unreadCountProvider).set(unread)
    void showBadge(unread)
  }
  const stops = [
    container.listen(accountProvider, count, { immediately: true }),
    container.listen(inboxUnreadProvider, show, { immediately: true }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

async function showBadge(count: number): Promise<void> {
  try {
    await setLauncherBadge(count)
  } catch (error) {
    console.debug('[AppBadge] Failed to update badge:', error)
  }
}
