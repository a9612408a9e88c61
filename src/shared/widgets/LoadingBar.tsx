import styles from './LoadingBar.module.css'

/** A thin line that says that something is on its way, above what is there already. `progress` goes from 0 to 1. */
export function LoadingBar({ progress }: { progress?: number }) {
  if (progress === undefined) return <div className={styles.bar} role="progressbar" />
  return (
    <div
      className={`${styles.bar} ${styles.measured}`}
      style={{ scale: `${progress} 1` }}
      role="progressbar"
      aria-valuenow={Math.round(progress * 100)}
    />
  )
}
