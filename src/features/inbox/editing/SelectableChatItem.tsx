import { memo } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { ChatAvatar } from '@/shared/widgets/chats/ChatAvatar'
import { Excerpt } from '@/shared/widgets/Excerpt'
import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { EmojiStatusWidget } from '@/shared/widgets/names/EmojiStatusWidget'
import { RelativeTime } from '@/shared/widgets/RelativeTime'
import CheckIcon from '~icons/ic/round-check'
import { firstMessageInvitation } from '../row/firstMessageInvitation'
import styles from './SelectableChatItem.module.css'
import { selectedChatsProvider } from './selectedChatsProvider'
import { selectionTimeLabel } from './selectionTimeLabel'

interface Props {
  chat: ChatItem
  typingText?: string
}

/** A conversation that can be picked. */
export const SelectableChatItem = memo(function SelectableChatItem({ chat, typingText }: Props) {
  useLanguage()
  const isSelected = useWatch(selectedChatsProvider, (ids) => ids.has(chat.id))
  const selection = useNotifier(selectedChatsProvider)
  const toggle = () => {
    GlobalHaptics.selection()
    selection.toggle(chat.id)
  }
  return (
    <button type="button" aria-pressed={isSelected} className={styles.row} onClick={toggle}>
      <span className={styles.mark}>
        <CheckIcon />
      </span>
      <span className={styles.avatar}>
        <ChatAvatar chat={chat} />
      </span>
      <span className={styles.texts}>
        <span className={styles.line}>
          <span className={styles.name}>
            <ColoredNameWidget
              text={chat.name}
              nameColor={chat.nicknameColor}
              premiumType={chat.premiumType}
            />
          </span>
          <EmojiStatusWidget emoji={chat.emojiAvatar} size={20} />
          <RelativeTime
            className={styles.time}
            time={chat.lastMessageTime}
            words={selectionTimeLabel}
          />
        </span>
        <LastLine text={chat.lastMessage} typingText={typingText} />
      </span>
    </button>
  )
})

function LastLine({ text, typingText }: { text: string | undefined; typingText?: string }) {
  if (typingText) return <span className={styles.typing}>{typingText}</span>
  if (text) return <Excerpt className={styles.message} text={text} />
  return <span className={styles.nothing}>{localized(firstMessageInvitation)}</span>
}
