import type { ComponentProps } from 'react'
import styles from './TextInput.module.css'

interface Props extends Omit<ComponentProps<'input'>, 'className' | 'onChange'> {
  value: string
  onChange: (value: string) => void
}

/** The line inside a field. What it asks for takes a second line where one would cut it. */
export function TextInput({ onChange, ...rest }: Props) {
  return (
    <span className={styles.place}>
      <input
        {...rest}
        className={styles.input}
        onChange={(event) => onChange(event.target.value)}
      />
      <span className={styles.hint} aria-hidden="true">
        {rest.placeholder}
      </span>
    </span>
  )
}
