import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'

export const premiumRoutes: Routes = {
  'GET /wallet/membership': membershipOf,
}

const MONTH_MS = 30 * 24 * 60 * 60 * 1000

/** Whoever has a plan has paid for the next month. */
function membershipOf({ user }: SignedInCall) {
  if (!user.premiumType) return { membership: null }
  return { membership: { active: true, expire_at: new Date(Date.now() + MONTH_MS).toISOString() } }
}
