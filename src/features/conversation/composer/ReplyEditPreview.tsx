import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { Excerpt } from '@/shared/widgets/Excerpt'
import { IconButton } from '@/shared/widgets/IconButton'
import CloseIcon from '~icons/ic/round-close'
import EditIcon from '~icons/ic/round-edit'
import { useConversation } from '../ConversationScope'
import { composerProvider } from './composerProvider'
import { messagePreview } from './messagePreview'
import styles from './ReplyEditPreview.module.css'
import { useDraft } from './useDraft'

/** The message that the user answers or edits. */
export function ReplyEditPreview() {
  useLanguage()
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const editing = useDraft((draft) => draft.editing)
  const message = useDraft((draft) => draft.editing ?? draft.replyTo)
  if (!message) return null
  return (
    <div ref={passFocusOn} className={editing ? styles.edit : styles.reply}>
      <div className={styles.text}>
        <p className={styles.title}>
          {editing && <EditIcon />}
          <span>{editing ? localized(editMessage) : message.senderName}</span>
        </p>
        <Excerpt className={styles.preview} text={messagePreview(message)} />
      </div>
      <IconButton
        className={styles.close}
        icon={<CloseIcon />}
        label={text('close')}
        onMouseDown={keepKeyboard}
        onClick={() => composer.cancelReplyOrEdit()}
      />
    </div>
  )
}

const editMessage = { zhCN: '编辑消息', zhTW: '編輯訊息', en: 'Edit message' }
