import type { ReactNode } from 'react'
import styles from './ActionList.module.css'

/** What can be done with somebody, one thing below the other. */
export function ActionList({ children }: { children: ReactNode }) {
  return <div className={styles.list}>{children}</div>
}

interface Props {
  icon: ReactNode
  label: string
  disabled?: boolean
  onTap: () => void
}

export function ActionButton({ icon, label, disabled, onTap }: Props) {
  return (
    <button type="button" className={styles.action} disabled={disabled} onClick={onTap}>
      {icon}
      {label}
    </button>
  )
}
