import type { ReactNode } from 'react'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './ListRow.module.css'

interface Props {
  /** 40 by 40 pixels. */
  leading?: ReactNode
  title: string
  /** The present choice, at the end of the row. */
  value?: ReactNode
  onTap: () => void
}

/** A row of a card that leads somewhere. */
export function ListRow({ leading, title, value, onTap }: Props) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {leading && <span className={styles.leading}>{leading}</span>}
      <span className={styles.title}>{title}</span>
      {value && <span className={styles.value}>{value}</span>}
      <ChevronIcon className={styles.chevron} />
    </button>
  )
}

/** Rows that belong together, with lines between them. */
export function ListCard({ children }: { children: ReactNode }) {
  return <div className={styles.card}>{children}</div>
}
