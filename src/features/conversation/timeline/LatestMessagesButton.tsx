import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { IconButton } from '@/shared/widgets/IconButton'
import DownIcon from '~icons/ic/round-keyboard-arrow-down'
import styles from './LatestMessagesButton.module.css'

interface Props {
  /** New messages since the user left the end of the conversation. */
  count: number
  label: string
  onTap: () => void
}

export function LatestMessagesButton({ count, label, onTap }: Props) {
  return (
    <div ref={passFocusOn} className={styles.place}>
      <IconButton
        className={styles.button}
        icon={<DownIcon />}
        label={label}
        title={label}
        onMouseDown={keepKeyboard}
        onClick={onTap}
      />
      {count > 0 && <span className={styles.badge}>{count > 99 ? '99+' : count}</span>}
    </div>
  )
}
