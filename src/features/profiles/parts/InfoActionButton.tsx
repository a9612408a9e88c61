import type { ReactNode } from 'react'
import styles from './InfoActionButton.module.css'

interface Props {
  icon: ReactNode
  label: string
  destructive?: boolean
  disabled?: boolean
  onTap: () => void
}

/** One of the few things that people do most with whom or what a profile shows. */
export function InfoActionButton({ icon, label, destructive, disabled, onTap }: Props) {
  return (
    <button
      type="button"
      className={destructive ? `${styles.button} ${styles.destructive}` : styles.button}
      disabled={disabled}
      onClick={onTap}
    >
      <span className={styles.tile}>{icon}</span>
      {label}
    </button>
  )
}
