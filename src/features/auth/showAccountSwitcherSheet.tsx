import { lazyView } from '@/shared/router/lazyView'
import { showSheet } from '@/shared/widgets/showDialog'

const AccountSwitcherSheet = lazyView(
  async () => (await import('./accounts/AccountSwitcherSheet')).AccountSwitcherSheet,
)

/** Lets the user change to another account of this device, or leave the present one. */
export async function showAccountSwitcherSheet(): Promise<void> {
  await showSheet(<AccountSwitcherSheet />)
}
