import { type FunctionComponent, useEffect, useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { localDateTimeText, parseDateTime } from '@/core/utils/dates'
import { moneyText } from '@/domain/wallet/money'
import type { OnlineOrder, OnlineOrderStatus } from '@/domain/wallet/OnlinePayment'
import { onlineOrderProvider } from '@/domain/wallet/walletProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useIsOnTop } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { Button } from '@/shared/widgets/Button'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import FailedIcon from '~icons/ic/round-cancel'
import PaidIcon from '~icons/ic/round-check-circle'
import WaitingIcon from '~icons/ic/round-hourglass-top'
import ClosedIcon from '~icons/ic/round-remove-circle'
import { Card } from './amount/Card'
import { DetailRow } from './details/DetailRow'
import styles from './PaymentResultPage.module.css'
import { rechargeTexts } from './recharge/rechargeTexts'
import { resultOf, paymentResultTexts as texts } from './result/paymentResultTexts'

/** Where the cashier's app leads back to. */
export function PaymentResultPage({ orderNumber }: { orderNumber: string }) {
  useLanguage()
  return (
    <Page title={localized(texts.title)}>
      {isMissing(orderNumber) ? (
        <>
          <Headline status="processing" title={texts.unknown} message={localized(texts.noNumber)} />
          <WaysOn />
        </>
      ) : (
        <Result orderNumber={orderNumber} />
      )}
    </Page>
  )
}

/** Whoever made the link may have written anything; dots alone are part of no address. */
const isMissing = (orderNumber: string) => ['', '.', '..'].includes(orderNumber)

function Result({ orderNumber }: { orderNumber: string }) {
  const { order, isLoading, error } = useWatch(onlineOrderProvider(orderNumber))
  const notifier = useNotifier(onlineOrderProvider(orderNumber))
  const isPaid = order?.status === 'paid'
  const left = useCountdown(isPaid)
  if (isLoading) return <LoadingState />
  const status = order?.status ?? 'processing'
  const { title, message } = resultOf[status]
  return (
    <>
      <Headline
        status={status}
        title={error ? texts.unknown : title}
        message={error ?? localized(message)}
      />
      {isPaid && <p className={styles.countdown}>{fill(localized(texts.countdown), { left })}</p>}
      {order && (
        <div className={styles.details}>
          <Facts order={order} orderNumber={orderNumber} title={title} />
        </div>
      )}
      <WaysOn isPaid={isPaid} onRefresh={() => void notifier.load()} />
    </>
  )
}

function Headline(props: { status: OnlineOrderStatus; title: Texts; message: string }) {
  const { status, title, message } = props
  const Icon = icons[status]
  return (
    <div className={styles.headline} data-status={status} role="status">
      <Icon />
      <h2>{localized(title)}</h2>
      <p>{message}</p>
    </div>
  )
}

/** Seconds until the ledger opens by itself. Nobody is thrown out of a call or another page above this one. */
function useCountdown(isPaid: boolean): number {
  const router = useRouter()
  const isOnTop = useIsOnTop()
  const [left, setLeft] = useState(3)
  useEffect(() => {
    if (!isPaid || !isOnTop) return
    if (left === 0) return void router.go(locationFor('transactions'))
    const timer = setTimeout(() => setLeft(left - 1), 1_000)
    return () => clearTimeout(timer)
  }, [isPaid, isOnTop, left, router])
  return left
}

function WaysOn({ isPaid = false, onRefresh }: { isPaid?: boolean; onRefresh?: () => void }) {
  const router = useRouter()
  return (
    <div className={styles.ways}>
      <Button wide onClick={() => void router.go(locationFor('transactions'))}>
        {localized(isPaid ? texts.ledgerNow : texts.ledger)}
      </Button>
      {onRefresh && (
        <Button look="outlined" wide onClick={onRefresh}>
          {localized(texts.refresh)}
        </Button>
      )}
      <Button look="outlined" wide onClick={() => void router.go(locationFor('wallet'))}>
        {localized(isPaid ? texts.done : texts.back)}
      </Button>
    </div>
  )
}

function Facts(props: { order: OnlineOrder; orderNumber: string; title: Texts }) {
  const { order, orderNumber, title } = props
  const { channel, amount, createdAt, paidAt } = order
  const channelName =
    channel === 'alipay' || channel === 'wechat' ? localized(rechargeTexts[channel]) : channel
  return (
    <Card>
      <dl className={styles.facts}>
        <DetailRow label={localized(texts.number)}>{orderNumber}</DetailRow>
        <DetailRow label={localized(texts.method)}>{channelName || '-'}</DetailRow>
        <DetailRow label={localized(texts.amount)}>
          {amount === undefined ? '-' : moneyText(amount)}
        </DetailRow>
        <DetailRow label={localized(texts.createdAt)}>{timeText(createdAt)}</DetailRow>
        {paidAt && <DetailRow label={localized(texts.paidAt)}>{timeText(paidAt)}</DetailRow>}
        <DetailRow label={localized(texts.status)}>{localized(title)}</DetailRow>
      </dl>
    </Card>
  )
}

function timeText(text: string): string {
  const time = parseDateTime(text)
  return time ? localDateTimeText(time).slice(0, 19).replace('T', ' ') : text || '-'
}

const icons: Record<OnlineOrderStatus, FunctionComponent> = {
  paid: PaidIcon,
  failed: FailedIcon,
  closed: ClosedIcon,
  processing: WaitingIcon,
}
