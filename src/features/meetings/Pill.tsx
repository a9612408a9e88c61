import type { ReactNode } from 'react'
import styles from './Pill.module.css'

interface Props {
  icon: ReactNode
  look?: 'good' | 'strong' | 'glass'
  children: ReactNode
}

/** A fact in a word or two. */
export function Pill({ icon, look, children }: Props) {
  return (
    <span className={styles.pill} data-look={look}>
      {icon}
      {children}
    </span>
  )
}
