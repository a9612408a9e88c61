import type { HTMLAttributes } from 'react'
import {
  cleanPayoutValue,
  type PayoutField,
  type PayoutFieldType,
} from '@/domain/wallet/PayoutField'
import { TextField } from '@/shared/widgets/TextField'
import styles from './PayoutInput.module.css'
import { payoutHint, payoutLabel } from './payoutTexts'

interface Props {
  field: PayoutField
  value: string
  error: string | undefined
  onChange: (value: string) => void
}

/** One thing that is needed to pay somebody out. */
export function PayoutInput({ field, value, error, onChange }: Props) {
  const label = payoutLabel(field)
  if (field.type === 'select') {
    return (
      <label className={styles.choice}>
        {label}
        <select value={value} onChange={({ target }) => onChange(target.value)}>
          <option value="" disabled>
            {payoutHint(field)}
          </option>
          {field.options.map((option) => (
            <option key={option}>{option}</option>
          ))}
        </select>
        {error && <span className={styles.error}>{error}</span>}
      </label>
    )
  }
  return (
    <TextField
      label={label}
      placeholder={payoutHint(field)}
      inputMode={keyboards[field.type]}
      autoComplete="off"
      value={value}
      error={error}
      onChange={(text) => onChange(cleanPayoutValue(field, text))}
    />
  )
}

const keyboards: Partial<Record<PayoutFieldType, HTMLAttributes<unknown>['inputMode']>> = {
  phone: 'tel',
  number: 'numeric',
  bankCard: 'numeric',
}
