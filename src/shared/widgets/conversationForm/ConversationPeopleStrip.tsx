import type { ReactNode } from 'react'
import styles from './ConversationPeopleStrip.module.css'

interface Props {
  /** `ConversationPersonTile`s, five in a line. */
  children: ReactNode
  /** Nothing else stands in the same card. */
  standalone?: boolean
}

export function ConversationPeopleStrip({ children, standalone = false }: Props) {
  return (
    <div className={standalone ? `${styles.strip} ${styles.standalone}` : styles.strip}>
      {children}
    </div>
  )
}
