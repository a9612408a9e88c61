import type { User } from './User'

/** `loading` while a sign-in runs; `initial` until the stored session has been looked at. */
export type AuthStatus = 'initial' | 'loading' | 'authenticated' | 'unauthenticated'

export interface AuthState {
  readonly status: AuthStatus
  readonly user?: User
  readonly token?: string
}
