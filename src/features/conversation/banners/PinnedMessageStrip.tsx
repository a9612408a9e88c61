import { withoutPaymentData } from '@/domain/messages/texts/withoutPaymentData'
import { Excerpt } from '@/shared/widgets/Excerpt'
import PinIcon from '~icons/ic/outline-push-pin'
import ExpandIcon from '~icons/ic/round-expand-more'
import type { PinnedMessageEntry } from './PinnedMessageEntry'
import styles from './PinnedMessageStrip.module.css'

interface Props {
  entry: PinnedMessageEntry
  count: number
  /** For messages without text. */
  placeholder: string
  onTap: () => void
}

/** Shows the first pinned message below the header. */
export function PinnedMessageStrip({ entry, count, placeholder, onTap }: Props) {
  return (
    <button type="button" className={styles.strip} onClick={onTap}>
      <PinIcon className={styles.pin} />
      <Excerpt className={styles.text} text={withoutPaymentData(entry.text) || placeholder} />
      <span className={styles.count}>{count}</span>
      <ExpandIcon className={styles.icon} />
    </button>
  )
}
