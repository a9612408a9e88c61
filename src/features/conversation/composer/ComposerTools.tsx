import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { useConversation } from '../ConversationScope'
import styles from './ComposerTools.module.css'
import { composerProvider } from './composerProvider'
import { useComposerTools } from './useComposerTools'

export function ComposerTools() {
  useLanguage()
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  return (
    <div className={styles.tools}>
      {useComposerTools().map(({ label, icon, run, isOn }) => (
        <button
          key={label}
          type="button"
          className={styles.tool}
          aria-pressed={isOn}
          onClick={() => {
            composer.closePanel()
            run()
          }}
        >
          <span className={styles.icon}>{icon}</span>
          {label}
        </button>
      ))}
    </div>
  )
}
