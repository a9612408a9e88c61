import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { type RowWords, Words } from './PreferenceRow'
import rowStyles from './PreferenceRow.module.css'
import styles from './SwitchRow.module.css'

interface Props extends RowWords {
  /** Nothing is known without it, and nothing can be changed. */
  on: boolean | undefined
  onChange: (on: boolean) => void
  disabled?: boolean
}

/** A row that is switched on and off, wherever it is tapped. */
export function SwitchRow({ on, onChange, disabled = false, ...words }: Props) {
  const isFixed = disabled || on === undefined
  const change = () => {
    if (isFixed) return
    GlobalHaptics.selection()
    onChange(!on)
  }
  return (
    <button
      type="button"
      role="switch"
      aria-checked={on ?? false}
      // Disabled, it would lose the keyboard's focus while a change is on its way.
      aria-disabled={isFixed}
      className={rowStyles.row}
      onClick={change}
    >
      <Words {...words} />
      {on === undefined ? (
        <span className={styles.unknown}>…</span>
      ) : (
        <span className={styles.track} />
      )}
    </button>
  )
}
