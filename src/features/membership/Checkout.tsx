import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { buyMembership } from '@/domain/wallet/membership/buyMembership'
import type { MembershipBundle } from '@/domain/wallet/membership/MembershipBundle'
import type { MembershipPlan } from '@/domain/wallet/membership/MembershipPlan'
import { moneyText } from '@/domain/wallet/money'
import { walletProvider } from '@/domain/wallet/walletProvider'
import { PendingDebits } from '@/features/wallet/PendingDebits'
import { paymentObstacle } from '@/features/wallet/paymentObstacle'
import { showPayPasswordDialog } from '@/features/wallet/showPayPasswordDialog'
import { tellFailure } from '@/features/wallet/tellFailure'
import { openOutside } from '@/platform/openOutside'
import { useOpenCheck } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { Checkbox } from '@/shared/widgets/Checkbox'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './MembershipPage.module.css'
import { membershipTexts as texts } from './membershipTexts'

interface Props {
  plan: MembershipPlan
  bundle: MembershipBundle
  /** The same for every try to buy this plan. */
  requestId: string
  isBuying: boolean
  onBuying: (isBuying: boolean) => void
  onBought: () => void
}

/** Buys the plan once its terms are accepted. */
export function Checkout({ plan, bundle, requestId, isBuying, onBuying, onBought }: Props) {
  const container = useContainer()
  const isOpen = useOpenCheck()
  /** The offer whose terms are accepted: another one may have other terms, or another price. */
  const [accepted, setAccepted] = useState<MembershipBundle>()
  const isAgreed = accepted === bundle
  const { agreementUrl, membership, pinSetupEnabled } = bundle

  const buy = async () => {
    const wallet = container.notifier(walletProvider)
    await wallet.loadWallet()
    const { wallet: account, error } = wallet.state
    // Nothing would reach the server, but the doubt about it would keep the wallet from paying anything.
    if (error) return AppSnackBar.warning(localized(texts.noWallet))
    const needsPin = account && !account.isLocked && !account.hasPayPassword
    if (needsPin && !pinSetupEnabled) return AppSnackBar.warning(localized(texts.pinPaused))
    const obstacle = paymentObstacle(account, plan.price)
    if (obstacle) return AppSnackBar.warning(obstacle)
    const amount = moneyText(plan.price)
    const question = { title: plan.name, subtitle: localized(texts.payFromWallet), amount }
    const pin = isOpen() ? await showPayPasswordDialog(question) : undefined
    // The PIN was typed for this wallet and no other.
    if (!pin || !isOpen() || wallet.state.wallet?.id !== account?.id) return
    const result = await buyMembership(container, { plan, pin, requestId, agreementUrl })
    if (!isOpen()) return
    setAccepted(undefined)
    if (!result.isDone) return tellFailure(wallet, result)
    onBought()
    AppSnackBar.success(localized(texts.done))
  }
  const run = async () => {
    onBuying(true)
    await buy()
    onBuying(false)
  }
  const openTerms = async () => {
    const isOpened = await openOutside(agreementUrl).catch(() => false)
    if (!isOpened) AppSnackBar.warning(localized(texts.noTerms))
  }
  return (
    <>
      <PendingDebits />
      <Button wide busy={isBuying} disabled={!isAgreed} onClick={() => void run()}>
        {localized(membership?.active ? texts.renew : texts.subscribe)} {moneyText(plan.price)}
      </Button>
      <div className={styles.agreement}>
        <Checkbox
          checked={isAgreed}
          disabled={isBuying}
          onChange={(isTicked) => setAccepted(isTicked ? bundle : undefined)}
        >
          {localized(texts.agree)}
          <Spoken>{localized(texts.terms)}</Spoken>
        </Checkbox>
        <Button look="text" onClick={() => void openTerms()}>
          {localized(texts.terms)}
        </Button>
      </div>
      <p className={styles.note}>{localized(texts.footnote)}</p>
    </>
  )
}
