import { Switch as BaseSwitch } from '@base-ui/react/switch'
import styles from './Switch.module.css'

interface Props {
  on: boolean
  onChange: (on: boolean) => void
  label: string
  disabled?: boolean
}

export function Switch({ on, onChange, label, disabled }: Props) {
  return (
    <BaseSwitch.Root
      className={styles.track}
      checked={on}
      onCheckedChange={onChange}
      aria-label={label}
      disabled={disabled}
    >
      <BaseSwitch.Thumb className={styles.thumb} />
    </BaseSwitch.Root>
  )
}
