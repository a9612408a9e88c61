import type { ReactNode } from 'react'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import styles from './ComposeToolButton.module.css'

interface Props {
  icon: ReactNode
  label: string
  /** Read out in place of a label that is only a sign or a number. */
  name?: string
  isActive?: boolean
  isDisabled?: boolean
  onTap: () => void
}

export function ComposeToolButton({ icon, label, name, isActive, isDisabled, onTap }: Props) {
  return (
    <button
      type="button"
      className={styles.tool}
      aria-label={name}
      aria-pressed={isActive}
      disabled={isDisabled}
      onMouseDown={keepKeyboard}
      onClick={onTap}
    >
      {icon}
      {label}
    </button>
  )
}
