import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './CountTrailing.module.css'

/** How many there are behind a row; not known yet without a count. */
export function CountTrailing({ count }: { count: number | string | undefined }) {
  return (
    <span className={styles.count}>
      {count ?? '…'}
      <ChevronIcon className={styles.chevron} />
    </span>
  )
}
