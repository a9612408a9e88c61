import { TokenStorage } from '@/domain/api/credentials/TokenStorage'
import type { User } from '@/domain/api/credentials/User'
import { attempt } from './attempt'
import type { Session } from './Session'

export interface SignedIn {
  readonly token: string
  readonly user: User
}

/**
 * Signs an account in, in place of the one before. False when a step failed: nobody is signed in then.
 *
 * Token and user change in one go and last of all: nothing that still shows the account before may
 * ask the server in the name of the new one.
 */
export function beginSession(session: Session, { token, user }: SignedIn): Promise<boolean> {
  const { api, neighbours } = session
  return session.changes.run(async () => {
    session.work.cancelAll()
    const replaces = api.hasToken
    try {
      if (replaces) await attempt('clear push token', neighbours.clearPushToken)
      await TokenStorage.saveSession(token, user)
      if (replaces) await attempt('clear media cache', neighbours.clearMediaCache)
      await neighbours.claimLocalData(user.uuid)
    } catch (error) {
      console.debug('[Auth] Sign-in failed on the device:', error)
      api.clearToken()
      await attempt('clear token storage', TokenStorage.clear)
      session.publish({ status: 'unauthenticated' })
      return false
    }
    api.setToken(token)
    session.publish({ status: 'authenticated', user, token })
    return true
  })
}
