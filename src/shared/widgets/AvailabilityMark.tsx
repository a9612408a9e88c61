import type { Availability } from '@/domain/session/UsernameCheck'
import FreeIcon from '~icons/ic/round-check'
import TakenIcon from '~icons/ic/round-close'
import styles from './AvailabilityMark.module.css'
import { Spinner } from './Spinner'

/** Whether the username is still free. */
export function AvailabilityMark({ status }: { status: Availability['status'] }) {
  if (status === 'checking') return <Spinner size={18} />
  if (status === 'free') return <FreeIcon className={styles.free} />
  if (status === 'taken') return <TakenIcon className={styles.taken} />
  return null
}
