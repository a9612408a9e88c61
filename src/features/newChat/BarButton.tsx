import type { ReactNode } from 'react'
import { Button } from '@/shared/widgets/Button'
import styles from './BarButton.module.css'

interface Props {
  disabled: boolean
  busy?: boolean
  onClick: () => void
  children: ReactNode
}

/** The small button in the bar that leads on. */
export function BarButton(props: Props) {
  return <Button {...props} className={styles.button} />
}
