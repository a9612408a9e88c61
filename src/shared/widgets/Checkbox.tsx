import type { ReactNode } from 'react'
import styles from './Checkbox.module.css'

interface Props {
  checked: boolean
  onChange: (checked: boolean) => void
  disabled?: boolean
  /** Stands beside the box and can be tapped as well. */
  children: ReactNode
}

export function Checkbox({ checked, onChange, disabled, children }: Props) {
  return (
    <label className={styles.line}>
      <input
        type="checkbox"
        className={styles.box}
        checked={checked}
        onChange={(event) => onChange(event.target.checked)}
        disabled={disabled}
      />
      {children}
    </label>
  )
}
