import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import FlameIcon from '~icons/ic/round-local-fire-department'
import styles from './BurnCountdown.module.css'

/** How long a message stays that has been read. */
export function BurnCountdown({ message }: { message: MessageItem }) {
  useLanguage()
  const { burnAfterRead, burnCountdownSeconds: seconds = 0 } = message
  if (!burnAfterRead || seconds <= 0) return null
  return (
    <span className={styles.pill}>
      <FlameIcon className={styles.flame} />
      {fill(localized(words), { seconds })}
    </span>
  )
}

const words = {
  zhCN: '{seconds} 秒后销毁',
  zhTW: '{seconds} 秒後銷毀',
  en: 'Deletes in {seconds}s',
}
