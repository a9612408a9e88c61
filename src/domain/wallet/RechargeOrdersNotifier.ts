import { Notifier } from '@/core/container/Notifier'
import type { Preferences } from '@/platform/preferences'
import type { RechargeOrder } from './RechargeOrder'
import type { WalletService } from './WalletService'

const HIDDEN = 'wallet_dismissed_order_ids'

/** The user's top-ups, without those that were put away on this device. */
export class RechargeOrdersNotifier extends Notifier<readonly RechargeOrder[]> {
  constructor(
    private readonly service: Pick<WalletService, 'getRechargeOrders'>,
    private readonly store: Pick<Preferences, 'texts' | 'changeTexts'>,
  ) {
    super([])
  }

  async load(): Promise<void> {
    const [hidden, { data }] = await Promise.all([
      this.store.texts(HIDDEN).catch(() => undefined),
      this.service.getRechargeOrders(),
    ])
    if (data) this.publish(data.filter(({ id }) => !id || !hidden?.includes(id)))
  }

  /** One without an id comes back with the next load. */
  async hide(order: RechargeOrder): Promise<void> {
    this.publish(this.state.filter((other) => other !== order))
    if (!order.id) return
    await this.store
      .changeTexts(HIDDEN, (ids) => [...new Set([...ids, order.id])])
      .catch((error) => console.debug('[Wallet] Order not hidden for good:', error))
  }
}
