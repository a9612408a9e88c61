import type { Container } from '../../core/container/Container'
import { inboxUnreadProvider } from '../../features/inbox/providers/inboxUnreadProvider'
import { setLauncherBadge } from '../../platform/badge'

/** Shows the number of unread messages on the launcher's icon. */
export function setupUnreadBadgeSync(container: Container): () => void {
  return container.listen(inboxUnreadProvider, showBadge, { immediately: true })
}

async function showBadge(count: number): Promise<void> {
  try {
    await setLauncherBadge(count)
  } catch (error) {
    console.debug('[AppBadge] Failed to update badge:', error)
  }
}
