import MuteIcon from '~icons/ic/round-volume-off'
import styles from './MutedBar.module.css'

/** In place of the input, for a member who may not write. */
export function MutedBar({ reason }: { reason: string }) {
  return (
    <div className={styles.bar}>
      <p className={styles.reason}>
        <MuteIcon className={styles.icon} />
        {reason}
      </p>
    </div>
  )
}
