import type { ReactNode } from 'react'
import { Spinner } from '@/shared/widgets/Spinner'
import { type CallButton, callButtonProps } from '../callButtonProps'
import styles from './CallControlButton.module.css'

interface Props extends CallButton {
  icon: ReactNode
  isDestructive?: boolean
}

/** A small round button of the card that stands for a call. */
export function CallControlButton({ icon, isDestructive, ...button }: Props) {
  const look = isDestructive ? 'destructive' : button.isActive ? 'active' : 'plain'
  return (
    <button type="button" className={styles.button} data-look={look} {...callButtonProps(button)}>
      {button.isBusy ? <Spinner size={22} /> : icon}
    </button>
  )
}
