import type { ReactNode } from 'react'
import styles from './SharedRow.module.css'

interface Props {
  /** 44 by 44 pixels. */
  leading: ReactNode
  title: string
  subtitle: string
  /** Says what a tap does. */
  sign?: ReactNode
  /** A button of its own. */
  trailing?: ReactNode
  onTap?: () => void
}

/** The card of a file or voice note in the list of what was shared. */
export function SharedRow({ leading, title, subtitle, sign, trailing, onTap }: Props) {
  return (
    <div className={styles.card}>
      <button type="button" className={styles.main} disabled={!onTap} onClick={onTap}>
        {leading}
        <span className={styles.words}>
          <span className={styles.title}>{title}</span>
          <span className={styles.subtitle}>{subtitle}</span>
        </span>
        {sign}
      </button>
      {trailing}
    </div>
  )
}
