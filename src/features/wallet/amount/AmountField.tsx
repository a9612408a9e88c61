import { useId } from 'react'
import styles from './AmountField.module.css'

interface Props {
  label: string
  hint: string
  value: string
  onChange: (value: string) => void
}

/** An amount that is typed; more than two decimals never stand there. */
export function AmountField({ label, hint, value, onChange }: Props) {
  const id = useId()
  return (
    <div className={styles.field}>
      <label htmlFor={id} className={styles.currency} aria-label={label}>
        ¥
      </label>
      <input
        id={id}
        className={styles.input}
        inputMode="decimal"
        autoComplete="off"
        placeholder={hint}
        value={value}
        onChange={({ target }) => onChange(/^\d*\.?\d{0,2}/.exec(target.value)?.[0] ?? '')}
      />
    </div>
  )
}
