import { NotBuiltYetPage } from './NotBuiltYetPage'

/** The people whom the user does not want to hear from. */
export function BlockedUsersPage() {
  return <NotBuiltYetPage name="blockedUsers" />
}
