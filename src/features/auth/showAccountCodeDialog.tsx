import { lazyView } from '@/shared/router/lazyView'
import { showDialog } from '@/shared/widgets/showDialog'
import type { AccountChange } from './accountCode/accountCodeProvider'

const AccountCodeDialog = lazyView(
  async () => (await import('./accountCode/AccountCodeDialog')).AccountCodeDialog,
)

/** Lets the user set another password or delete the account, which ends the session. */
export async function showAccountCodeDialog(change: AccountChange): Promise<void> {
  await showDialog(<AccountCodeDialog change={change} />)
}
