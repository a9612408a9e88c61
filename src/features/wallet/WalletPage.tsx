import { type CSSProperties, useEffect, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { moneyText } from '@/domain/wallet/money'
import {
  pendingDebitsProvider,
  rechargeOrdersProvider,
  walletProvider,
  walletSettingsProvider,
} from '@/domain/wallet/walletProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { Button } from '@/shared/widgets/Button'
import { Page } from '@/shared/widgets/Page'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import AboutIcon from '~icons/ic/outline-info'
import LockIcon from '~icons/ic/outline-lock'
import LedgerIcon from '~icons/ic/outline-receipt-long'
import VisibleIcon from '~icons/ic/outline-visibility'
import HiddenIcon from '~icons/ic/outline-visibility-off'
import { RechargeOrders } from './home/RechargeOrders'
import { restriction } from './home/restriction'
import { showWalletHelp } from './home/showWalletHelp'
import { showWalletNote } from './home/showWalletNote'
import { walletPageTexts as texts } from './home/walletPageTexts'
import { PendingDebits } from './PendingDebits'
import styles from './WalletPage.module.css'

/** The user's money, and what can be done with it. */
export function WalletPage() {
  useLanguage()
  const container = useContainer()
  const router = useRouter()
  const state = useWatch(walletProvider)
  const settings = useWatch(walletSettingsProvider)
  const wallet = useNotifier(walletProvider)
  const orders = useNotifier(rechargeOrdersProvider)
  const { wallet: account } = state
  useEffect(() => {
    void wallet.loadWallet()
    void orders.load()
  }, [wallet, orders])

  const refresh = () => {
    container.invalidate(walletSettingsProvider)
    if (account) container.invalidate(pendingDebitsProvider(account.id))
    return Promise.all([wallet.loadWallet(), orders.load()])
  }
  const openPin = () => {
    const obstacle = restriction(state, settings, { forPin: true })
    if (obstacle) return AppSnackBar.warning(obstacle)
    const query = { update: account?.hasPayPassword ? 'true' : undefined }
    void router.push(locationFor('setPayPassword', {}, query))
  }
  const isLoading = state.isLoading || settings.status === 'loading'
  const notice = settings.value?.walletNotice.trim()
  const pinState = account && localized(account.hasPayPassword ? texts.set : texts.notSet)
  return (
    <Page title={localized(texts.title)} onRefresh={refresh}>
      <div className={styles.page}>
        <Balance balance={account?.balance} />
        <div className={styles.actions}>
          <Button look="outlined" onClick={() => void showWalletHelp(container, 'withdraw')}>
            {localized(texts.withdraw)}
          </Button>
          <Button onClick={() => void showWalletHelp(container, 'topUp')}>
            {localized(texts.topUp)}
          </Button>
        </div>
        <Restriction isLoading={isLoading} onRefresh={refresh}>
          {restriction(state, settings)}
        </Restriction>
        <div className={styles.menu}>
          <PreferenceGroup>
            <PreferenceRow
              icon={<LedgerIcon />}
              title={localized(texts.ledger)}
              onTap={() => void router.push(locationFor('transactions'))}
            />
            <PreferenceRow
              icon={<LockIcon />}
              title={localized(texts.pin)}
              value={pinState}
              onTap={openPin}
            />
            <PreferenceRow
              icon={<AboutIcon />}
              title={localized(texts.about)}
              onTap={() => void showWalletNote(texts.about, localized(texts.aboutBody))}
            />
          </PreferenceGroup>
        </div>
        <PendingDebits />
        {notice && <p className={styles.notice}>{notice}</p>}
        <RechargeOrders />
      </div>
    </Page>
  )
}

function Balance({ balance }: { balance: number | undefined }) {
  const [isVisible, setVisible] = useState(true)
  const amount = balance === undefined ? '—' : isVisible ? moneyText(balance) : '••••'
  return (
    <section className={styles.balance}>
      <button
        type="button"
        className={styles.balanceLabel}
        aria-label={localized(isVisible ? texts.hideBalance : texts.showBalance)}
        onClick={() => setVisible(!isVisible)}
      >
        {localized(texts.balance)}
        {isVisible ? <VisibleIcon /> : <HiddenIcon />}
      </button>
      <p className={styles.amount} style={{ '--length': amount.length } as CSSProperties}>
        {amount}
      </p>
    </section>
  )
}

function Restriction(props: {
  children: string | undefined
  isLoading: boolean
  onRefresh: () => Promise<unknown>
}) {
  const { children: reason, isLoading, onRefresh } = props
  const [isAsking, setAsking] = useState(false)
  const refresh = async () => {
    setAsking(true)
    await onRefresh()
    setAsking(false)
  }
  return (
    <div className={styles.restriction}>
      <p role="status">{reason}</p>
      {reason && (isAsking || !isLoading) && (
        <Button look="text" busy={isAsking} onClick={() => void refresh()}>
          {localized(texts.refresh)}
        </Button>
      )}
    </div>
  )
}
