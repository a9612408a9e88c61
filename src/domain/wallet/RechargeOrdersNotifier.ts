import { Notifier } from '@/core/container/Notifier'
import { FreshRuns } from '@/core/utils/FreshRuns'
import type { Preferences } from '@/platform/preferences'
import type { RechargeOrder } from './RechargeOrder'
import type { WalletService } from './WalletService'

export const HIDDEN_ORDERS_KEY = 'wallet_dismissed_order_ids'

/** The user's top-ups, without those that were put away on this device. */
export class RechargeOrdersNotifier extends Notifier<readonly RechargeOrder[]> {
  private readonly runs = new FreshRuns(() => this.ask())

  constructor(
    private readonly service: Pick<WalletService, 'getRechargeOrders'>,
    private readonly store: Pick<Preferences, 'texts' | 'changeTexts'>,
  ) {
    super([])
  }

  load(): Promise<void> {
    return this.runs.run()
  }

  /** One without an id comes back with the next load. */
  async hide(order: RechargeOrder): Promise<void> {
    this.publish(this.state.filter((other) => other !== order))
    if (!order.id) return
    await this.store
      .changeTexts(HIDDEN_ORDERS_KEY, (ids) => [...new Set([...ids, order.id])])
      .catch((error) => console.debug('[Wallet] Order not hidden for good:', error))
  }

  private async ask(): Promise<void> {
    const { data } = await this.service.getRechargeOrders()
    // Read last: the user may have put one away meanwhile.
    const hidden = await this.store.texts(HIDDEN_ORDERS_KEY).catch(() => undefined)
    if (data) this.publish(data.filter(({ id }) => !id || !hidden?.includes(id)))
  }
}
