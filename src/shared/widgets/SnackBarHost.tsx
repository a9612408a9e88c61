import { useSyncExternalStore } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { clampLines } from '@/shared/utils/clampLines'
import CheckIcon from '~icons/ic/outline-check-circle'
import ErrorIcon from '~icons/ic/outline-error-outline'
import InfoIcon from '~icons/ic/outline-info'
import WarningIcon from '~icons/ic/outline-warning-amber'
import styles from './SnackBarHost.module.css'

const icons = {
  info: <InfoIcon />,
  success: <CheckIcon />,
  warning: <WarningIcon />,
  error: <ErrorIcon />,
  plain: null,
}

/** The server may have a lot to say. */
const MAX_LINES = 3

/** Draws the snack bar above all pages. */
export function SnackBarHost() {
  const shown = useSyncExternalStore(AppSnackBar.subscribe, AppSnackBar.shown)
  return (
    <div className={styles.host} role="status">
      {shown && (
        <div key={shown.id} className={`${styles.bar} ${styles[shown.type]}`}>
          {icons[shown.type]}
          <span style={clampLines(MAX_LINES)}>{shown.message}</span>
        </div>
      )}
    </div>
  )
}
