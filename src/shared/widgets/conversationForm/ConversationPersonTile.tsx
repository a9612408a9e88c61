import type { ReactNode } from 'react'
import styles from './ConversationPersonTile.module.css'

interface Props {
  /** 50 by 50 pixels: a person's picture, or the icon of an action. */
  leading: ReactNode
  name: string
  onTap?: () => void
}

export function ConversationPersonTile({ leading, name, onTap }: Props) {
  return (
    <button type="button" className={styles.tile} disabled={!onTap} onClick={onTap}>
      <span className={styles.leading}>{leading}</span>
      <span className={styles.name}>{name}</span>
    </button>
  )
}
