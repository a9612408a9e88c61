import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import { preferences } from '@/platform/preferences'
import { type GetuiSession, getuiKeys } from './GetuiSession'

/**
 * `blocked`: the account agrees, but the phone shows no notifications. `skipped`: nobody was asked, or
 * the answer no longer matters.
 */
export type PushChoice = 'enabled' | 'declined' | 'blocked' | 'skipped'

interface Offer {
  readonly session: GetuiSession
  readonly account: string
  /** Nobody has asked for it: whoever has decided already is left alone. */
  readonly automatic: boolean
  /** Asked after every wait: is the account still signed in? */
  readonly isCurrent: () => boolean
  readonly askConsent: () => Promise<boolean>
}

const pending = new Set<string>()

/** Offers the outside push service, and lets it run for an account that agrees. */
export async function chooseGetui(offer: Offer): Promise<PushChoice> {
  const { account } = offer
  if (!account || pending.has(account)) return 'skipped'
  pending.add(account)
  try {
    return await choose(offer)
  } finally {
    pending.delete(account)
  }
}

async function choose(offer: Offer): Promise<PushChoice> {
  const { session, account, automatic, isCurrent, askConsent } = offer
  if (!(await session.available())) {
    if (automatic) await askOnceForNotifications(isCurrent)
    return 'skipped'
  }
  await session.prepare(account)
  if (automatic && (await hasDecided(account))) return 'skipped'
  if (!isCurrent()) return 'skipped'
  const agrees = await askConsent()
  if (!isCurrent()) return 'skipped'
  await preferences.set(getuiKeys(account).asked, true)
  if (!agrees) return 'declined'
  if (!(await AndroidNotificationSettingsService.request())) return 'blocked'
  if (!isCurrent()) return 'skipped'
  await session.sync(account, true)
  return session.accepts(account) ? 'enabled' : 'skipped'
}

async function hasDecided(account: string): Promise<boolean> {
  const { consent, asked } = getuiKeys(account)
  const known = await Promise.all([preferences.boolean(consent), preferences.boolean(asked)])
  return known[0] !== undefined || known[1] === true
}

async function askOnceForNotifications(isCurrent: () => boolean): Promise<void> {
  const wasRequested = await AndroidNotificationSettingsService.wasRequested()
  if (!wasRequested && isCurrent()) await AndroidNotificationSettingsService.request()
}
