import type { ReactNode } from 'react'
import styles from './PickRow.module.css'

interface Props {
  height: number
  /** It is being found out whether it can be chosen. */
  isChecked?: boolean
  onTap: () => void
  children: ReactNode
}

/** Somebody or something in a `PickList`; a tap chooses it. */
export function PickRow({ height, isChecked, onTap, children }: Props) {
  return (
    <button
      type="button"
      className={styles.row}
      style={{ height }}
      aria-busy={isChecked}
      onClick={onTap}
    >
      {children}
    </button>
  )
}
