import { localized } from '@/core/i18n/localized'
import styles from './PendingChip.module.css'

/** How many people wait to be let in; just that there are some when the server did not count them. */
export function PendingChip({ count }: { count: number }) {
  const label = localized({ zhCN: '待审批', zhTW: '待審批', en: 'Pending' })
  const shownCount = count > 99 ? '99+' : count
  return <span className={styles.chip}>{count > 0 ? `${label} ${shownCount}` : label}</span>
}
