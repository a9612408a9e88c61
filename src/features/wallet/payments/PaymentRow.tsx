import type { ReactNode } from 'react'
import styles from './PaymentRow.module.css'

/** One more thing to say about a payment. */
export function PaymentRow({ label, children }: { label?: ReactNode; children: ReactNode }) {
  return (
    <div className={styles.row}>
      {label && <span className={styles.label}>{label}</span>}
      <span className={styles.value}>{children}</span>
    </div>
  )
}
