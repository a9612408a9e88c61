import type { ReactNode } from 'react'
import { clampLines } from '@/shared/utils/clampLines'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './ConversationInfoRow.module.css'

interface Props {
  title: string
  /** Shown at the end of the row. */
  value?: string
  /** A switch or a remark, after the value. */
  trailing?: ReactNode
  onTap?: () => void
  /** The chevron of a row that can be tapped stays even when something trails. */
  showChevron?: boolean
}

/** A line of an information page: what it is, what is chosen, and the way to change it. */
export function ConversationInfoRow(props: Props) {
  const { title, value, trailing, onTap, showChevron = false } = props
  // Without a tap of its own, the row belongs to its switch.
  const Row = onTap ? 'div' : 'label'
  return (
    <Row className={styles.row}>
      {onTap ? (
        <button type="button" className={styles.title} onClick={onTap}>
          {title}
        </button>
      ) : (
        <span className={styles.title}>{title}</span>
      )}
      {value !== undefined && (
        <span className={styles.value} style={clampLines(2)}>
          {value}
        </span>
      )}
      {trailing && <span className={styles.trailing}>{trailing}</span>}
      {onTap && (!trailing || showChevron) && <ChevronIcon className={styles.chevron} />}
    </Row>
  )
}
