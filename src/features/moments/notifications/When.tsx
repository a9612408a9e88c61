import { timeAgo } from '@/domain/moments/timeAgo'
import styles from './tiles.module.css'

export function When({ time }: { time: Date | undefined }) {
  if (!time) return null
  return (
    <time className={styles.time} dateTime={time.toISOString()}>
      {timeAgo(time, 'notification')}
    </time>
  )
}
