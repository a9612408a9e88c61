import type { ButtonHTMLAttributes, MouseEvent, ReactNode } from 'react'
import styles from './Button.module.css'
import { Spinner } from './Spinner'

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  look?: 'filled' | 'tonal' | 'outlined' | 'text'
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
  className,
  onClick,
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
      // Disabled, it would lose the keyboard's focus.
      aria-disabled={busy || undefined}
      aria-busy={busy}
      onClick={busy ? ignore : onClick}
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

/** Sends no form either. */
const ignore = (event: MouseEvent) => event.preventDefault()
