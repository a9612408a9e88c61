import { isObject, type JsonObject, parseJson } from '@/core/utils/json'
import { type Preferences, preferences } from '@/platform/preferences'

type Store = Pick<Preferences, 'text' | 'set' | 'remove' | 'keys'>

const OWNER = 'wallet_status_owner'
const prefixes = { redPacket: 'rp_status_', transfer: 'tf_status_' }

export type PaymentKind = keyof typeof prefixes

/** Everything that is kept of payments: it goes when the session ends. */
export async function clearPaymentStatuses(store: Store = preferences): Promise<void> {
  await store.remove(OWNER)
  const isStatus = (key: string) => Object.values(prefixes).some((prefix) => key.startsWith(prefix))
  const keys = await store.keys()
  await Promise.all(keys.filter(isStatus).map((key) => store.remove(key)))
}

/**
 * What the server last said of red packets and transfers. It tells what the user has got of them, so
 * the next account on this device finds nothing.
 */
export class WalletStatusCache {
  private readonly memory = new Map<string, JsonObject>()
  private readonly ready: Promise<void>

  constructor(
    private readonly store: Store,
    private readonly account: string,
  ) {
    this.ready = this.takeOver()
  }

  async read(kind: PaymentKind, id: string): Promise<JsonObject | undefined> {
    const key = prefixes[kind] + id
    const known = this.memory.get(key)
    if (known) return known
    try {
      await this.ready
      const stored = parseJson((await this.store.text(key)) ?? 'null')
      if (isObject(stored)) this.memory.set(key, stored)
      return isObject(stored) ? stored : undefined
    } catch (error) {
      console.debug('[Wallet] Status not read:', error)
      return undefined
    }
  }

  async write(kind: PaymentKind, id: string, status: object): Promise<void> {
    const key = prefixes[kind] + id
    this.memory.set(key, status as JsonObject)
    try {
      await this.ready
      // The session may have ended before the server's answer came.
      const isOwner = (await this.store.text(OWNER)) === this.account
      if (isOwner) await this.store.set(key, JSON.stringify(status))
    } catch (error) {
      console.debug('[Wallet] Status not kept:', error)
    }
  }

  private async takeOver(): Promise<void> {
    if ((await this.store.text(OWNER)) === this.account) return
    await clearPaymentStatuses(this.store)
    await this.store.set(OWNER, this.account)
  }
}
