import type { ButtonHTMLAttributes, ReactNode } from 'react'
import styles from './Button.module.css'
import { Spinner } from './Spinner'

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  look?: 'filled' | 'outlined' | 'text'
  destructive?: boolean
  /** Shows a spinner in the label's place and takes no taps. */
  busy?: boolean
  icon?: ReactNode
  wide?: boolean
}

export function Button({
  look = 'filled',
  destructive = false,
  busy = false,
  icon,
  wide = false,
  disabled,
  className,
  children,
  ...rest
}: Props) {
  const classes = [
    styles.button,
    styles[look],
    destructive && styles.destructive,
    wide && styles.wide,
    busy && styles.busy,
    className,
  ]
  return (
    <button
      type="button"
      {...rest}
      className={classes.filter(Boolean).join(' ')}
      disabled={disabled || busy}
      aria-busy={busy}
    >
      <span className={styles.content}>
        {icon}
        {children}
      </span>
      {busy && (
        <span className={styles.wait}>
          <Spinner size={20} />
        </span>
      )}
    </button>
  )
}
