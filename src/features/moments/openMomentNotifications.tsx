import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

const MomentNotificationsPage = lazyView(
  async () => (await import('./MomentNotificationsPage')).MomentNotificationsPage,
)

/** Shows what others have done with the user's moments. */
export function openMomentNotifications(): void {
  void rootNavigator.push(<MomentNotificationsPage first="received" />)
}
