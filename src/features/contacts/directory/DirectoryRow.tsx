import type { ReactNode } from 'react'
import styles from './DirectoryRow.module.css'

interface Props {
  /** The picture at the start. */
  leading: ReactNode
  /** To hold it apart from the next one. */
  hasLine: boolean
  onTap: () => void
  children: ReactNode
}

/** Leads to a person, to a group or to another list of them. */
export function DirectoryRow({ leading, hasLine, onTap, children }: Props) {
  return (
    <button
      type="button"
      className={hasLine ? `${styles.row} ${styles.lined}` : styles.row}
      onClick={onTap}
    >
      <span className={styles.leading}>{leading}</span>
      <span className={styles.title}>{children}</span>
    </button>
  )
}
