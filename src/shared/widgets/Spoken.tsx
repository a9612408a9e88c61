import type { ReactNode } from 'react'
import styles from './Spoken.module.css'

/** For the ear alone: what others see from a colour, a badge or a place. */
export function Spoken({ children }: { children: ReactNode }) {
  return <span className={styles.spoken}>{children}</span>
}
