import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { type Cents, moneyText } from '@/domain/wallet/money'
import type { Done, WalletNotifier } from '@/domain/wallet/WalletNotifier'
import { walletProvider } from '@/domain/wallet/walletProvider'
import { useOpenCheck } from '@/shared/router/page'
import { tellOutcome } from './tellOutcome'

interface MoneyRequest<T> {
  readonly sum: Cents
  /** Answers nothing when the user has changed their mind. */
  readonly send: (wallet: WalletNotifier) => Promise<Done<T> | undefined>
  /** How the page goes on when it has worked. */
  readonly goOn: (made: T) => void
  /** What has happened then to the sum. Without it, whoever has left the page need not know. */
  readonly done?: Texts
}

/**
 * Asks for something about money and says what came of it, also to somebody who has left the page: they would
 * believe that it failed, and pay again.
 */
export function useMoneyRequest() {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [isBusy, setBusy] = useState(false)

  const run = async <T>({ sum, send, goOn, done }: MoneyRequest<T>) => {
    const wallet = container.notifier(walletProvider)
    setBusy(true)
    const result = await send(wallet)
    setBusy(false)
    if (!result) return
    if (!result.isDone) tellOutcome(wallet, 'warning', result.text)
    else if (isOpen()) goOn(result.data)
    else if (done) tellOutcome(wallet, 'success', `${localized(done)} ${moneyText(sum)}`)
  }
  return { isBusy, run }
}
