import type { ReactNode } from 'react'
import styles from './PreferenceGroup.module.css'

interface Props {
  /** A card with round corners, in place of a band as wide as the page. */
  inset?: boolean
  children: ReactNode
}

/** Rows that belong together, with lines between them. */
export function PreferenceGroup({ inset, children }: Props) {
  return <div className={inset ? styles.card : styles.band}>{children}</div>
}
