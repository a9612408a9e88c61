import { type HTMLAttributes, useId } from 'react'
import {
  cleanPayoutValue,
  type PayoutField,
  type PayoutFieldType,
} from '@/domain/wallet/PayoutField'
import { TextField } from '@/shared/widgets/TextField'
import OpenIcon from '~icons/ic/round-expand-more'
import styles from './PayoutInput.module.css'
import { payoutHint, payoutLabel } from './payoutTexts'

interface Props {
  field: PayoutField
  value: string
  error: string | undefined
  onChange: (value: string) => void
}

/** One thing that is needed to pay somebody out. */
export function PayoutInput(props: Props) {
  const { field, value, error, onChange } = props
  if (field.type === 'select') return <Choice {...props} />
  return (
    <TextField
      label={payoutLabel(field)}
      placeholder={payoutHint(field)}
      inputMode={keyboards[field.type]}
      autoComplete="off"
      value={value}
      error={error}
      onChange={(text) => onChange(cleanPayoutValue(field, text))}
    />
  )
}

function Choice({ field, value, error, onChange }: Props) {
  const id = useId()
  return (
    <div className={styles.choice}>
      <label htmlFor={id}>{payoutLabel(field)}</label>
      <div className={styles.list}>
        <select
          id={id}
          value={value}
          aria-invalid={error !== undefined}
          aria-describedby={error && `${id}-error`}
          onChange={({ target }) => onChange(target.value)}
        >
          <option value="" disabled={field.required}>
            {payoutHint(field)}
          </option>
          {field.options.map((option) => (
            <option key={option}>{option}</option>
          ))}
        </select>
        <OpenIcon />
      </div>
      {error && (
        <p id={`${id}-error`} className={styles.error}>
          {error}
        </p>
      )}
    </div>
  )
}

const keyboards: Partial<Record<PayoutFieldType, HTMLAttributes<unknown>['inputMode']>> = {
  phone: 'tel',
  number: 'numeric',
  bankCard: 'numeric',
}
