import { useId } from 'react'
import styles from './AmountField.module.css'

interface Props {
  label: string
  hint: string
  value: string
  onChange: (value: string) => void
}

/** Up to nine digits, and two behind the point. */
const amount = /^\d{0,9}(?:\.\d{0,2})?/

/** An amount that is typed; what is none never stands there. */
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
        onChange={({ target }) => {
          const typed = target.value.replace(/^\./, '0.')
          onChange(amount.exec(typed)?.[0] ?? '')
        }}
      />
    </div>
  )
}
