import type { ReactNode } from 'react'
import { Spinner } from '@/shared/widgets/Spinner'
import { type CallButton, callButtonProps } from '../callButtonProps'
import styles from './VoiceCallAction.module.css'

interface Props extends CallButton {
  icon: ReactNode
  isDestructive?: boolean
  isPositive?: boolean
}

/** A round button with its label below, for the pages of calls. Its parent sets `--action-size`. */
export function VoiceCallAction({ icon, isDestructive, isPositive, ...button }: Props) {
  const { label, isActive, isBusy } = button
  const look = isDestructive
    ? 'destructive'
    : isPositive
      ? 'positive'
      : isActive
        ? 'active'
        : 'plain'
  return (
    <button type="button" className={styles.action} {...callButtonProps(button)}>
      <span className={styles.circle} data-look={look}>
        {isBusy ? <Spinner size={20} /> : icon}
      </span>
      <span className={styles.label}>{label}</span>
    </button>
  )
}
