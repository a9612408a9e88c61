import styles from './ProgressRing.module.css'

/** A ring that closes while a file goes out or comes in. `fraction` goes from 0 to 1. */
export function ProgressRing({ fraction }: { fraction: number }) {
  const percent = Math.trunc(fraction * 100)
  return (
    <div className={styles.progress} role="progressbar" aria-valuenow={percent}>
      <svg viewBox="0 0 48 48" role="presentation">
        <circle cx="24" cy="24" r="22.5" />
        <circle cx="24" cy="24" r="22.5" pathLength="1" strokeDasharray={`${fraction} 1`} />
      </svg>
      {percent}%
    </div>
  )
}
