import { requestIds } from './requestIds'
import type { WalletNotifier } from './WalletNotifier'
import type { Withdrawal } from './WalletService'

/**
 * Gives the way to ask for one withdrawal, over as many tries as it takes. After an unclear answer the
 * money may be on its way: the next try is the same request then, even when its terms have changed.
 */
export function withdrawing() {
  const idFor = requestIds()
  let unclearId: string | undefined
  return async (wallet: Pick<WalletNotifier, 'withdraw'>, order: Omit<Withdrawal, 'requestId'>) => {
    const { amount, methodId, form } = order
    const requestId = unclearId ?? idFor(amount, methodId, ...form.values())
    const result = await wallet.withdraw({ ...order, requestId })
    if (!result.isDone && result.isUnclear) unclearId = requestId
    return result
  }
}
