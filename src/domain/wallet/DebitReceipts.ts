import { type Preferences, preferences } from '@/platform/preferences'

type Store = Pick<Preferences, 'keys' | 'remove' | 'reserve'>

/**
 * A payment leaves a mark on the device before its request goes out. The mark goes when the outcome is
 * certain; as long as it stays, this wallet pays nothing else from here.
 */
export class DebitReceipts {
  constructor(private readonly store: Store = preferences) {}

  /** `taken`: another payment of this wallet is unsettled. Fails when the device cannot store the mark. */
  begin(walletId: number, requestId: string) {
    if (walletId < 1 || !requestId) throw new Error('Missing debit identity')
    return this.store.reserve(groupOf(walletId), groupOf(walletId) + requestId)
  }

  async settle(walletId: number, requestId: string): Promise<void> {
    try {
      await this.store.remove(groupOf(walletId) + requestId)
    } catch (error) {
      console.debug('[Wallet] Receipt not removed:', error)
    }
  }

  /** The requests whose outcome nobody knows yet. */
  async pending(walletId: number): Promise<readonly string[]> {
    const group = groupOf(walletId)
    const keys = await this.store.keys()
    return keys.filter((key) => key.startsWith(group)).map((key) => key.slice(group.length))
  }
}

const groupOf = (walletId: number) => `wallet.pending.${walletId}.`
