import type { ReactNode } from 'react'
import styles from './InfoSection.module.css'

interface Props {
  /** A card with round corners, in place of a band as wide as the page. */
  inset?: boolean
  children: ReactNode
}

/** Rows of an information page that belong together. */
export function InfoSection({ inset, children }: Props) {
  return <div className={inset ? styles.card : styles.band}>{children}</div>
}
