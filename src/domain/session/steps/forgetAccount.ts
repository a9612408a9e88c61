import { AccountManager } from '@/domain/api/credentials/AccountManager'
import { attempt } from './attempt'
import type { Session } from './Session'

/** The account needs its password to be opened on this device again. */
export async function forgetAccount(session: Session, uuid: string): Promise<void> {
  await attempt('forget saved account', () => AccountManager.remove(uuid))
  if (session.state.user?.uuid !== uuid) {
    await attempt('forget unsent messages', () => session.neighbours.forgetUnsent(uuid))
  }
  if (session.state.status === 'unauthenticated') await clearAvatarsOfNobody(session)
}

/** The avatars serve all accounts of the device; they go with the last one. */
export async function clearAvatarsOfNobody({ neighbours }: Session): Promise<void> {
  await attempt('clear avatars', async () => {
    const accounts = await AccountManager.getAccounts()
    if (accounts.length === 0) await neighbours.clearAvatars()
  })
}
