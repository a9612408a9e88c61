import type { CallServiceState } from '@/domain/calls/CallServiceState'
import { clampLines } from '@/shared/utils/clampLines'
import ErrorIcon from '~icons/ic/round-error-outline'
import styles from './CallErrors.module.css'

/** What went wrong, for as long as the call says so. */
export function CallErrors({ state }: { state: CallServiceState }) {
  const errors = [state.errorMessage?.trim(), state.audioRouteError]
  return errors.map(
    (error, index) =>
      error && (
        <p key={index} className={styles.error} role="alert">
          <ErrorIcon />
          <span style={clampLines(2)}>{error}</span>
        </p>
      ),
  )
}
