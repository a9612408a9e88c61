import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { type Cents, moneyText } from '@/domain/wallet/money'
import type { Done, WalletNotifier } from '@/domain/wallet/WalletNotifier'
import { walletProvider } from '@/domain/wallet/walletProvider'
import { useClose, useOpenCheck } from '@/shared/router/page'
import { paymentObstacle } from '../paymentObstacle'
import type { PinQuestion } from '../pin/PinSheet'
import { showPayPasswordDialog } from '../showPayPasswordDialog'
import { tellFailure } from '../tellFailure'

interface Payment<T> extends Omit<PinQuestion, 'amount'> {
  readonly sum: Cents
  readonly pay: (wallet: WalletNotifier, pin: string) => Promise<Done<T>>
}

/** Checks the wallet, asks for the PIN, pays, and closes the page with what was made. */
export function usePayment<T>() {
  const container = useContainer()
  const close = useClose<T>()
  const isOpen = useOpenCheck()
  const [isPaying, setPaying] = useState(false)

  const run = async ({ sum, pay, ...question }: Payment<T>) => {
    const wallet = container.notifier(walletProvider)
    const obstacle = sum > 0 ? paymentObstacle(wallet.state.wallet, sum) : localized(noAmount)
    if (obstacle) return AppSnackBar.warning(obstacle)
    const pin = await showPayPasswordDialog({ ...question, amount: moneyText(sum) })
    if (!pin || !isOpen()) return
    setPaying(true)
    const result = await pay(wallet, pin)
    setPaying(false)
    if (!result.isDone) tellFailure(wallet, result)
    else if (isOpen()) close(result.data)
  }
  return { isPaying, run }
}

const noAmount = { zhCN: '请输入有效金额', zhTW: '請輸入有效金額', en: 'Enter a valid amount' }
