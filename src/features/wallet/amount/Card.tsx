import type { ReactNode } from 'react'
import styles from './Card.module.css'

/** What belongs together on a page about money, under its heading. */
export function Card({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <section className={styles.section}>
      {title && <h2 className={styles.title}>{title}</h2>}
      <div className={styles.card}>{children}</div>
    </section>
  )
}
