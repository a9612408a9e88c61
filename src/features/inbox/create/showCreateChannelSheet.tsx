import type { Container } from '../../../core/container/Container'
import { lazyView } from '../../../core/router/lazyView'
import { showSheet } from '../../../shared/widgets/showDialog'
import { floatingNavHiddenProvider } from '../providers/floatingNavHiddenProvider'

const CreateChannelSheet = lazyView(
  async () => (await import('./CreateChannelSheet')).CreateChannelSheet,
)

/** Opens the sheet in which a channel is made. The tab bar makes room for it. */
export function showCreateChannelSheet(container: Container): void {
  const navHidden = container.notifier(floatingNavHiddenProvider)
  navHidden.set(true)
  void showSheet(<CreateChannelSheet />, { name: 'createChannel', bare: true }).then(() =>
    navHidden.set(false),
  )
}
