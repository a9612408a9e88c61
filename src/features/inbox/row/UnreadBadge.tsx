import styles from './UnreadBadge.module.css'

/** At the corner of a picture. Its row says the number after the name. */
export function UnreadBadge({ count, isMuted = false }: { count: number; isMuted?: boolean }) {
  if (count <= 0) return null
  return (
    <span className={isMuted ? `${styles.badge} ${styles.muted}` : styles.badge} aria-hidden="true">
      {count > 99 ? '99+' : count}
    </span>
  )
}
