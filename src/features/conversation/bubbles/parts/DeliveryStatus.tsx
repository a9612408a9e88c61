import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import type { MessageItem, MessageStatus } from '@/domain/messages/MessageItem'
import { Spinner } from '@/shared/widgets/Spinner'
import CheckIcon from '~icons/ic/round-check'
import DoubleCheckIcon from '~icons/ic/round-done-all'
import FailedIcon from '~icons/ic/round-error-outline'
import { useBubbleLook } from '../BubbleScope'
import styles from './DeliveryStatus.module.css'

/** How far an own message got, in the colour of the text around it. */
export function DeliveryStatus({ message }: { message: MessageItem }) {
  useLanguage()
  const { isSelfChat } = useBubbleLook()
  const { isMe, status } = message
  const isArrived = status !== 'sending' && status !== 'failed'
  if (!isMe || (isSelfChat && isArrived)) return null
  return (
    <span className={styles[status]} role="img" aria-label={localized(names[status])}>
      {icons[status]}
    </span>
  )
}

const icons = {
  sending: <Spinner size={14} />,
  sent: <CheckIcon />,
  delivered: <DoubleCheckIcon />,
  read: <DoubleCheckIcon />,
  failed: <FailedIcon />,
}

const names: Record<MessageStatus, Texts> = {
  sending: { zhCN: '发送中', zhTW: '傳送中', en: 'Sending' },
  sent: { zhCN: '已发送', zhTW: '已傳送', en: 'Sent' },
  delivered: { zhCN: '已送达', zhTW: '已送達', en: 'Delivered' },
  read: { zhCN: '已读', zhTW: '已讀', en: 'Read' },
  failed: { zhCN: '发送失败', zhTW: '傳送失敗', en: 'Not sent' },
}
