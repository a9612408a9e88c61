import type { FunctionComponent } from 'react'
import { localized, type Texts } from '@/core/i18n/localized'
import { ledgerTime } from '@/domain/wallet/ledgerMonth'
import { decimalOf } from '@/domain/wallet/money'
import { isIncome, type Transaction, type TransactionType } from '@/domain/wallet/Transaction'
import InIcon from '~icons/ic/outline-add-circle-outline'
import RejectedIcon from '~icons/ic/outline-cancel'
import UnknownIcon from '~icons/ic/outline-help-outline'
import OutIcon from '~icons/ic/outline-remove-circle-outline'
import SentIcon from '~icons/ic/round-call-made'
import ReceivedIcon from '~icons/ic/round-call-received'
import GiftIcon from '~icons/ic/round-redeem'
import RefundIcon from '~icons/ic/round-replay'
import MemberIcon from '~icons/ic/round-workspace-premium'
import styles from './LedgerRow.module.css'

/** One entry: what it was, when, and how much. */
export function LedgerRow({ entry }: { entry: Transaction }) {
  const { type, amount, remark, createdAt } = entry
  const { Icon, colour, label } = looks[type]
  const isIn = isIncome(entry)
  return (
    <article className={styles.row}>
      <span className={styles.icon} style={{ color: colour }}>
        <Icon />
      </span>
      <span className={styles.words}>
        <span>{localized(label)}</span>
        {remark && <span className={styles.remark}>{remark}</span>}
      </span>
      <span className={styles.facts}>
        <span className={isIn ? styles.income : undefined}>
          {isIn && '+'}
          {decimalOf(amount).toFixed(2)}
        </span>
        <time className={styles.remark}>{ledgerTime(createdAt)}</time>
      </span>
    </article>
  )
}

interface Look {
  readonly Icon: FunctionComponent
  readonly colour: string
  readonly label: Texts
}

const look = (Icon: FunctionComponent, colour: string, zhCN: string, zhTW: string, en: string) => ({
  Icon,
  colour,
  label: { zhCN, zhTW, en },
})

const looks: Record<TransactionType, Look> = {
  recharge: look(InIcon, '#07c160', '充值', '充值', 'Recharge'),
  withdraw: look(OutIcon, '#4a90d9', '提现', '提現', 'Withdraw'),
  transfer_out: look(SentIcon, '#ffa940', '转账-转出', '轉帳-轉出', 'Transfer Out'),
  transfer_in: look(ReceivedIcon, '#ffa940', '转账-转入', '轉帳-轉入', 'Transfer In'),
  red_packet_send: look(GiftIcon, '#e84c3d', '发出红包', '發出紅包', 'Sent Red Packet'),
  red_packet_receive: look(GiftIcon, '#e84c3d', '收到红包', '收到紅包', 'Received Red Packet'),
  refund: look(RefundIcon, '#8e8e93', '退款', '退款', 'Refund'),
  admin_recharge: look(InIcon, '#07c160', '系统充值', '系統充值', 'System Recharge'),
  admin_deduct: look(OutIcon, '#4a90d9', '系统扣减', '系統扣減', 'System Deduction'),
  recharge_rejected: look(RejectedIcon, '#f44336', '充值被拒绝', '充值被拒絕', 'Recharge Rejected'),
  membership_purchase: look(MemberIcon, '#b78321', '购买会员', '購買會員', 'Membership purchase'),
  unknown: look(UnknownIcon, '#8e8e93', '未知类型', '未知類型', 'Unknown Type'),
}
