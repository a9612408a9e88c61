import type { InputHTMLAttributes } from 'react'
import styles from './RoundTick.module.css'

type Props = Omit<InputHTMLAttributes<HTMLInputElement>, 'type' | 'className'> & {
  /** `radio` where only one of several can be chosen. */
  type: 'checkbox' | 'radio'
}

/** The round mark at the side of a row that can be chosen. */
export function RoundTick(props: Props) {
  return <input {...props} className={styles.tick} />
}
