import { Notifier } from '@/core/container/Notifier'
import { localized, type Texts } from '@/core/i18n/localized'
import { Guards } from '@/core/utils/Guard'
import { type ApiResponse, isOffline } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { DebitReceipts } from './DebitReceipts'
import { failureText } from './failureText'
import type { RedPacketInfo } from './RedPacketInfo'
import { type Debit, isAccepted, isDoubtful, runGuardedDebit } from './runGuardedDebit'
import type { TransferInfo } from './TransferInfo'
import type { WalletInfo } from './WalletInfo'
import type { RedPacketOrder, TransferOrder, WalletService, Withdrawal } from './WalletService'
import { walletTexts } from './walletTexts'

export interface WalletState {
  /** Unknown until it was loaded once. */
  readonly wallet?: WalletInfo | undefined
  readonly isLoading: boolean
  /** Why the wallet could not be loaded, for the user. */
  readonly error?: string | undefined
}

/** What came of something that the user wanted; without success there is a text for them. */
export type Done<T = void> =
  { readonly isDone: true; readonly data: T } | { readonly isDone: false; readonly text: string }

interface Parts {
  readonly service: WalletService
  readonly receipts: DebitReceipts
  /** The list of unsettled payments of this wallet has changed. */
  readonly receiptsChanged: (walletId: number) => void
}

/** The signed-in user's wallet. One payment or change runs at a time. */
export class WalletNotifier extends Notifier<WalletState> {
  private isBusy = false
  private readonly loads = new Guards(() => this.mounted)

  constructor(private readonly parts: Parts) {
    super({ isLoading: false })
  }

  async loadWallet(): Promise<void> {
    const guard = this.loads.newest()
    this.publish({ ...this.state, isLoading: true })
    const reply = await this.parts.service.getWallet()
    if (guard.stale) return
    if (reply.code === 0 && reply.data) this.publish({ wallet: reply.data, isLoading: false })
    else {
      const error = failureText(reply, walletTexts.loadFailed)
      this.publish({ ...this.state, isLoading: false, error })
    }
  }

  /** Sends money to the other person of a private chat. */
  transfer(order: TransferOrder): Promise<Done<TransferInfo>> {
    const send = () => this.parts.service.transfer(order)
    return this.pay({ requestId: order.requestId, send, bought }, walletTexts.transferFailed)
  }

  sendRedPacket(order: RedPacketOrder): Promise<Done<RedPacketInfo>> {
    const send = () => this.parts.service.sendRedPacket(order)
    return this.pay({ requestId: order.requestId, send, bought }, walletTexts.redPacketFailed)
  }

  /** Asks for money to be paid out. The server's yes says nothing more. */
  withdraw(order: Withdrawal): Promise<Done<true>> {
    const debit = {
      requestId: order.requestId,
      send: () => this.parts.service.createWithdrawRequest(order),
      bought: isAccepted,
      refusals: [methodIsGone],
    }
    return this.pay(debit, walletTexts.withdrawFailed)
  }

  /** Whatever takes money from the wallet goes this way. */
  pay<T, Bought>(
    debit: Omit<Debit<T, Bought>, 'walletId' | 'isWanted'>,
    failed: Texts,
  ): Promise<Done<Bought>> {
    return this.alone(async () => {
      const walletId = this.state.wallet?.id ?? 0
      const isWanted = () => this.mounted
      const result = await runGuardedDebit(this.parts.receipts, { ...debit, walletId, isWanted })
      this.parts.receiptsChanged(walletId)
      switch (result.outcome) {
        case 'paid':
          return { isDone: true, data: result.bought }
        case 'refused':
          return failure(localizeServerMessage(result.message, failed))
        case 'noReceipt':
          return failure(localized(walletTexts.notSaved))
        default:
          return failure(localized(walletTexts.checkWallet))
      }
    })
  }

  async setPayPassword(pin: string, oldPin?: string): Promise<Done> {
    return this.alone(async () => {
      const { code, message } = await this.parts.service.setPayPassword(pin, oldPin)
      // Who set a PIN without hearing of it could not set it again: the old one is gone.
      const isSet = code === 0 || (isDoubtful(code) && (await this.verifyPayPassword(pin)).isDone)
      if (!isSet) return failure(localizeServerMessage(message, walletTexts.pinNotSet))
      return { isDone: true, data: undefined }
    })
  }

  async verifyPayPassword(pin: string): Promise<Done> {
    const reply = await this.parts.service.verifyPayPassword(pin)
    if (reply.code === 0 && reply.data) return { isDone: true, data: undefined }
    const loading = this.loadWallet()
    if (isOffline(reply)) return failure(localized(walletTexts.pinNotVerified))
    // One wrong PIN too many locks the wallet: then nobody shall go on trying.
    await loading
    if (this.state.wallet?.isLocked) return failure(localized(walletTexts.locked))
    return failure(failureText(reply, walletTexts.pinRefused))
  }

  /** Runs nothing while another payment or change runs, or when the wallet is locked. */
  private async alone<T>(work: () => Promise<Done<T>>): Promise<Done<T>> {
    if (this.isBusy) return failure(localized(walletTexts.inProgress))
    if (this.state.wallet?.isLocked) return failure(localized(walletTexts.locked))
    this.isBusy = true
    try {
      return await work()
    } finally {
      this.isBusy = false
      // Also after a failure: the answer may be lost, or the wallet locked by now. Nobody waits for it.
      void this.loadWallet()
    }
  }
}

const bought = <T>({ code, data }: ApiResponse<T>) => (code === 0 ? data : undefined)
const methodIsGone = 404
const failure = (text: string) => ({ isDone: false, text }) as const
