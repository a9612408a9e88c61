import { useId } from 'react'
import { tidyAmount } from '@/domain/wallet/money'
import styles from './AmountField.module.css'

interface Props {
  label: string
  hint: string
  value: string
  onChange: (value: string) => void
}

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
        onChange={({ target }) => onChange(tidyAmount(target.value))}
      />
    </div>
  )
}
