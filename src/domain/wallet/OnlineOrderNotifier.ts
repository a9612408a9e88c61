import { Notifier } from '@/core/container/Notifier'
import { FreshRuns } from '@/core/utils/FreshRuns'
import { Timer } from '@/core/utils/Timer'
import { failureText } from './failureText'
import type { OnlineOrder } from './OnlinePayment'
import type { WalletService } from './WalletService'

const PAUSE_MS = 3_000

export interface OnlineOrderState {
  readonly order?: OnlineOrder | undefined
  readonly isLoading: boolean
  /** Why the order could not be asked for, for the user. */
  readonly error?: string | undefined
}

/** A payment at somebody else's cashier; asks on until it is paid. */
export class OnlineOrderNotifier extends Notifier<OnlineOrderState> {
  private readonly runs = new FreshRuns(() => this.ask())
  private readonly next = new Timer()

  constructor(
    private readonly service: Pick<WalletService, 'getOnlinePayOrder'>,
    private readonly orderNumber: string,
    private readonly paid: () => void,
  ) {
    super({ isLoading: true })
    void this.load()
  }

  override dispose(): void {
    super.dispose()
    this.next.stop()
  }

  async load(): Promise<void> {
    if (this.state.order?.status === 'paid') return
    this.publish({ order: this.state.order, isLoading: true })
    await this.runs.run()
  }

  private async ask(): Promise<void> {
    const reply = await this.service.getOnlinePayOrder(this.orderNumber)
    const { code, data } = reply
    // What is paid stays paid, whatever an older answer says.
    if (!this.mounted || this.state.order?.status === 'paid') return
    if (code === 0 && data) this.publish({ order: data, isLoading: false })
    else {
      const error = failureText(reply, queryFailed)
      this.publish({ order: this.state.order, isLoading: false, error })
    }
    if (data?.status === 'paid') this.paid()
    else if (this.state.order) this.next.start(PAUSE_MS, () => void this.runs.run())
  }
}

const queryFailed = { zhCN: '订单查询失败', zhTW: '訂單查詢失敗', en: 'Failed to query order' }
