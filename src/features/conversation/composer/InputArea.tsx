import type { FormEvent } from 'react'
import { useNotifier, useWatch } from '../../../core/container/react'
import { useLanguage } from '../../../core/i18n/languageProvider'
import { text } from '../../../core/i18n/text'
import { Button } from '../../../shared/widgets/Button'
import { TextField } from '../../../shared/widgets/TextField'
import { chatDetailProvider } from '../../inbox/providers/chatDetailProvider'
import { chatListProvider } from '../../inbox/providers/chatListProvider'
import { messageListProvider } from '../../messages/providers/messageListProvider'
import { composerProvider } from '../providers/composerProvider'
import { timelineProvider } from '../providers/timelineProvider'
import { membershipBar } from '../utils/membershipBar'
import { useConversation } from '../widgets/ConversationScope'
import { JoinBar, PendingRequestBar } from '../widgets/JoinBar'
import styles from './InputArea.module.css'

/** What stands below the messages: the composer, or why one may not write. */
export function InputArea() {
  const { chatId, chatType } = useConversation()
  const detail = useWatch(chatDetailProvider(chatId))
  const isInList = useWatch(chatListProvider, (list) =>
    list.allChats.some(({ id }) => id === chatId),
  )
  const bar = chatType === 'private' ? 'input' : membershipBar(detail, isInList)
  if (bar === 'join') return <JoinBar />
  return bar === 'pending' ? <PendingRequestBar /> : <Composer />
}

function Composer() {
  useLanguage()
  const { chatId } = useConversation()
  const messages = useNotifier(messageListProvider(chatId))
  const composer = useNotifier(composerProvider(chatId))
  const timeline = useNotifier(timelineProvider(chatId))
  const draft = useWatch(composerProvider(chatId)).text
  const send = (event: FormEvent) => {
    event.preventDefault()
    if (draft.trim() === '') return
    void messages.sendTextMessage(draft.trim())
    composer.write('')
    timeline.scrollToNewest()
  }
  return (
    <form className={styles.area} onSubmit={send}>
      <TextField
        className={styles.field}
        value={draft}
        onChange={(value) => composer.write(value)}
        aria-label={text('message')}
      />
      <Button type="submit">{text('send')}</Button>
    </form>
  )
}
