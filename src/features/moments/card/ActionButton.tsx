import type { ButtonHTMLAttributes, ReactNode } from 'react'
import styles from './ActionButton.module.css'

interface Props extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'children'> {
  icon: ReactNode
  /** For the ear. */
  label: string
  /** Beside the icon: a count or words. */
  shown: string
}

/** One of the small buttons below a moment. */
export function ActionButton({ icon, label, shown, ...rest }: Props) {
  return (
    <button
      type="button"
      {...rest}
      className={styles.action}
      aria-label={shown && shown !== label ? `${label} ${shown}` : label}
    >
      {icon}
      {shown}
    </button>
  )
}
