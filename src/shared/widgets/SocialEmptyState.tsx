import type { ReactNode } from 'react'
import styles from './SocialEmptyState.module.css'

interface Props {
  icon?: ReactNode
  title: string
  subtitle?: string
}

/** Says in a quiet voice that a list of people, conversations or media is empty. */
export function SocialEmptyState({ icon, title, subtitle }: Props) {
  return (
    <div className={styles.place} role="status">
      <div className={styles.note}>
        {icon}
        <p>{title}</p>
        {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
      </div>
    </div>
  )
}
