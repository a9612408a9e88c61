import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { moneyText } from '@/domain/wallet/money'
import type { RechargeOrder } from '@/domain/wallet/RechargeOrder'
import { rechargeOrdersProvider } from '@/domain/wallet/walletProvider'
import { Button } from '@/shared/widgets/Button'
import styles from './RechargeOrders.module.css'
import { walletPageTexts } from './walletPageTexts'

const MOST_SHOWN = 3

/** The latest top-ups, until the user puts them away. */
export function RechargeOrders() {
  const orders = useWatch(rechargeOrdersProvider)
  const shown = orders.filter(({ status }) => status).slice(0, MOST_SHOWN)
  return shown.map((order, index) => <Order key={order.id || index} order={order} />)
}

function Order({ order }: { order: RechargeOrder }) {
  const orders = useNotifier(rechargeOrdersProvider)
  const { status = 'pending', methodName, amount, createdOn, remark } = order
  return (
    <article className={styles.order}>
      <div className={styles.words}>
        <span>
          {methodName ?? localized(walletPageTexts.topUp)}{' '}
          {amount === undefined ? '—' : moneyText(amount)}
        </span>
        <span className={styles.state}>
          <span className={styles[status]}>{localized(texts[status])}</span> {createdOn}
        </span>
        {status === 'rejected' && remark && <span className={styles.state}>{remark}</span>}
      </div>
      <Button look="text" onClick={() => void orders.hide(order)}>
        {localized(texts.hide)}
      </Button>
    </article>
  )
}

const texts = {
  pending: { zhCN: '审核中', zhTW: '審核中', en: 'Pending' },
  approved: { zhCN: '已到账', zhTW: '已到帳', en: 'Completed' },
  rejected: { zhCN: '已拒绝', zhTW: '已拒絕', en: 'Rejected' },
  hide: { zhCN: '隐藏', zhTW: '隱藏', en: 'Hide' },
} satisfies Record<string, Texts>
