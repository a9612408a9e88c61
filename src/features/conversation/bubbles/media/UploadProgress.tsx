import styles from './UploadProgress.module.css'

/** A ring that closes while a video goes out. */
export function UploadProgress({ fraction }: { fraction: number }) {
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
