import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

const DeviceLoginConfirmPage = lazyView(
  async () => (await import('./devices/DeviceLoginConfirmPage')).DeviceLoginConfirmPage,
)

/**
 * Asks the user whether to let in the computer that shows a code. Answers true when it is in.
 * @param ticket what the code says
 */
export async function confirmDesktopLogin(ticket: string): Promise<boolean> {
  return (await rootNavigator.push<boolean>(<DeviceLoginConfirmPage ticket={ticket} />)) === true
}
