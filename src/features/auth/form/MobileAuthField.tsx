import { type InputHTMLAttributes, type ReactNode, type Ref, useId } from 'react'
import { TextInput } from '@/shared/widgets/TextInput'
import { useNotice } from './AuthForm'
import styles from './MobileAuthField.module.css'

export interface AuthFieldProps
  extends Omit<InputHTMLAttributes<HTMLInputElement>, 'name' | 'value' | 'onChange'> {
  name: string
  hint: string
  value: string
  onChange: (value: string) => void
  icon?: ReactNode
  trailing?: ReactNode
  /** Lets the keyboard suggest and correct words. */
  suggestions?: boolean
  ref?: Ref<HTMLInputElement>
}

const noSuggestions = { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false }

/** A line to write on, with what is wrong with it below. */
export function MobileAuthField(props: AuthFieldProps) {
  const { name, hint, value, onChange, icon, trailing, suggestions = false, ...rest } = props
  const id = useId()
  const notice = useNotice(name)
  return (
    <div className={styles.field}>
      <div className={styles.row}>
        <label className={styles.icon} htmlFor={id}>
          {icon}
        </label>
        <TextInput
          enterKeyHint="next"
          {...(!suggestions && noSuggestions)}
          {...rest}
          id={id}
          name={name}
          value={value}
          onChange={onChange}
          placeholder={hint}
          aria-label={hint}
          aria-invalid={notice !== undefined}
          aria-describedby={notice && `${id}-notice`}
        />
        {trailing}
      </div>
      {notice && (
        <p id={`${id}-notice`} className={styles.notice} role="alert">
          {notice.text}
        </p>
      )}
    </div>
  )
}
