import type { ReactNode } from 'react'
import ChevronIcon from '~icons/ic/round-expand-more'
import styles from './MethodRow.module.css'

interface Props {
  icon: ReactNode
  /** By which people know the payment service. */
  colour?: string
  name: string
  note?: string | undefined
  onTap: () => void
}

/** The chosen way for money to come or go; a tap offers the others. */
export function MethodRow({ icon, colour, name, note, onTap }: Props) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      <span className={styles.icon} style={colour ? { background: colour, color: '#ffffff' } : {}}>
        {icon}
      </span>
      <span className={styles.words}>
        {name}
        {note && <small>{note}</small>}
      </span>
      <ChevronIcon />
    </button>
  )
}
