import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chatActionTexts } from '../row/chatActionTexts'
import styles from './EditBar.module.css'
import { markSelectedAsRead, removeSelected } from './editActions'
import { selectedChatsProvider } from './selectedChatsProvider'

/** What can be done with the picked conversations. */
export function EditBar() {
  useLanguage()
  const container = useContainer()
  const isEmpty = useWatch(selectedChatsProvider, (ids) => ids.size === 0)
  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={styles.read}
        disabled={isEmpty}
        onClick={() => markSelectedAsRead(container)}
      >
        {text('mark_as_read')}
      </button>
      <button
        type="button"
        className={styles.delete}
        disabled={isEmpty}
        onClick={() => void removeSelected(container)}
      >
        {localized(chatActionTexts.delete)}
      </button>
    </div>
  )
}
