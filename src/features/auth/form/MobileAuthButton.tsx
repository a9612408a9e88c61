import { Spinner } from '@/shared/widgets/Spinner'
import { useNotice } from './AuthForm'
import styles from './MobileAuthButton.module.css'

interface Props {
  label: string
  /** Everything is filled in. The pale look takes taps as well: the form then says what is missing. */
  active: boolean
  loading: boolean
}

/** The form's main button below what the form has to say; both stay in sight above the keyboard. */
export function MobileAuthButton({ label, active, loading }: Props) {
  const notice = useNotice()
  return (
    <div className={styles.dock}>
      <p
        className={`${styles.notice} ${notice?.isSuccess ? styles.success : styles.error}`}
        role="alert"
      >
        {notice?.text}
      </p>
      <button
        type="submit"
        className={active ? `${styles.button} ${styles.active}` : styles.button}
        // Disabled, it would lose the keyboard's focus.
        aria-disabled={loading || undefined}
        aria-busy={loading}
        aria-label={label}
      >
        {loading ? <Spinner size={20} /> : label}
      </button>
    </div>
  )
}
