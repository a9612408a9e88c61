import type { ReactNode } from 'react'
import styles from './DetailRow.module.css'

/** One fact of a payment. */
export function DetailRow({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className={styles.row}>
      <dt>{label}</dt>
      <dd>{children}</dd>
    </div>
  )
}
