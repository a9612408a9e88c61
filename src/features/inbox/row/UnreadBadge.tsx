import styles from './UnreadBadge.module.css'

/** At the corner of a picture. */
export function UnreadBadge({ count, isMuted = false }: { count: number; isMuted?: boolean }) {
  if (count <= 0) return null
  return (
    <span className={isMuted ? `${styles.badge} ${styles.muted}` : styles.badge}>
      {count > 99 ? '99+' : count}
    </span>
  )
}
