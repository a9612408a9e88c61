import type { FunctionComponent } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { moneyText } from '@/domain/wallet/money'
import type { TransferStatus } from '@/domain/wallet/TransferInfo'
import { hapticTick } from '@/platform/haptics'
import { showSheet } from '@/shared/widgets/showDialog'
import RejectedIcon from '~icons/ic/round-cancel'
import AcceptedIcon from '~icons/ic/round-check-circle'
import MoneyIcon from '~icons/ic/round-currency-yuan'
import PendingIcon from '~icons/ic/round-schedule'
import ExpiredIcon from '~icons/ic/round-timer-off'
import { TransferSheet } from './details/TransferSheet'
import { type PaymentMessage, useTransfer } from './messagePayments'
import styles from './TransferBubble.module.css'

/** Money for the other person, in its present state. A tap shows more, and lets the receiver take it. */
export function TransferBubble({
  message,
  disabled,
}: {
  message: PaymentMessage
  disabled: boolean
}) {
  useLanguage()
  const { transfer, isMine } = useTransfer(message)
  const status = transfer?.status ?? 'pending'
  const Icon = icons[status]

  const open = () => {
    hapticTick('light')
    void showSheet(<TransferSheet message={message} />)
  }
  return (
    <button
      type="button"
      className={`${styles.card} ${status === 'expired' ? styles.expired : ''}`}
      disabled={disabled}
      onClick={open}
    >
      <span className={styles.main}>
        <span className={styles.tile}>
          <MoneyIcon />
        </span>
        <span className={styles.words}>
          <span className={styles.amount}>
            {transfer ? moneyText(transfer.amount) : localized(label)}
          </span>
          <span className={styles.status}>
            {transfer && localized((isMine ? senderTexts : receiverTexts)[status])}
          </span>
        </span>
      </span>
      <span className={styles.foot}>
        <Icon />
        {localized(label)}
        {transfer?.remark && <span className={styles.remark}>{transfer.remark}</span>}
      </span>
    </button>
  )
}

const icons: Record<TransferStatus, FunctionComponent> = {
  pending: PendingIcon,
  accepted: AcceptedIcon,
  rejected: RejectedIcon,
  expired: ExpiredIcon,
}
const label = { zhCN: '转账', zhTW: '轉帳', en: 'Transfer' }
const returned = { zhCN: '已退还', zhTW: '已退還', en: 'Returned' }
const senderTexts: Record<TransferStatus, Texts> = {
  pending: { zhCN: '待对方收款', zhTW: '待對方收款', en: 'Waiting for recipient' },
  accepted: { zhCN: '已被收款', zhTW: '已被收款', en: 'Received by recipient' },
  rejected: returned,
  expired: { zhCN: '已过期退还', zhTW: '已過期退還', en: 'Expired and returned' },
}
const receiverTexts: Record<TransferStatus, Texts> = {
  pending: { zhCN: '请收款', zhTW: '請收款', en: 'Please accept' },
  accepted: { zhCN: '已收款', zhTW: '已收款', en: 'Received' },
  rejected: returned,
  expired: { zhCN: '已过期', zhTW: '已過期', en: 'Expired' },
}
