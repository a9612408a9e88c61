import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import FlameIcon from '~icons/ic/round-local-fire-department'
import { useConversation } from '../ConversationScope'
import styles from './BurnAfterReadBanner.module.css'
import { burnAfterReadProvider } from './burnAfterReadProvider'

/** Above the input, while what is written goes after reading. */
export function BurnAfterReadBanner() {
  useLanguage()
  const { chatId } = useConversation()
  if (!useWatch(burnAfterReadProvider(chatId))) return null
  return (
    <p className={styles.banner}>
      <FlameIcon className={styles.icon} />
      {text('burn_after_read_banner')}
    </p>
  )
}
