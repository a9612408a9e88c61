import KeyboardIcon from '~icons/ic/outline-keyboard'
import SmileIcon from '~icons/ic/round-sentiment-satisfied-alt'
import { useNotifier, useWatch } from '../../../core/container/react'
import { useLanguage } from '../../../core/i18n/languageProvider'
import { text } from '../../../core/i18n/text'
import { keepKeyboard } from '../../../shared/utils/keepKeyboard'
import { IconButton } from '../../../shared/widgets/IconButton'
import { composerProvider } from '../providers/composerProvider'
import { useConversation } from '../widgets/ConversationScope'
import styles from './ChatInputBar.module.css'
import { MessageField } from './MessageField'
import { useDraft } from './useDraft'

/** The field with its buttons. */
export function ChatInputBar() {
  return (
    <div className={styles.bar}>
      <MessageField />
      <EmojiButton />
      <SendButton />
    </div>
  )
}

function EmojiButton() {
  useLanguage()
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const isOpen = useWatch(composerProvider(chatId), ({ panel }) => panel === 'emoji')
  return (
    <IconButton
      className={styles.emoji}
      icon={isOpen ? <KeyboardIcon /> : <SmileIcon />}
      label={text('emoji')}
      title={text('emoji')}
      aria-expanded={isOpen}
      onMouseDown={keepKeyboard}
      onClick={() => composer.toggleEmojiPanel()}
    />
  )
}

/** It keeps its place: a second tap must not meet another button. */
function SendButton() {
  useLanguage()
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const hasText = useDraft((draft) => draft.text.trim() !== '')
  return (
    <button
      type="button"
      className={styles.send}
      aria-disabled={!hasText}
      onMouseDown={keepKeyboard}
      onClick={() => composer.send()}
    >
      {text('send')}
    </button>
  )
}
