import { timeAgo } from '@/domain/moments/timeAgo'
import { RelativeTime } from '@/shared/widgets/RelativeTime'
import styles from './tiles.module.css'

export function When({ time }: { time: Date | undefined }) {
  const words = (at: Date) => timeAgo(at, 'notification')
  return <RelativeTime className={styles.time} time={time} words={words} />
}
