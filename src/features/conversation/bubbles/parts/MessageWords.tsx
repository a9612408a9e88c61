import type { MouseEvent } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { textBlocks } from '@/shared/utils/textBlocks'
import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { useMessageActions } from '../BubbleScope'
import styles from './MessageWords.module.css'

const EMOJI_SIZE = 24

/** What somebody has written. Of a very long text the beginning, and a way to all of it. */
export function MessageWords({ message }: { message: MessageItem }) {
  const [beginning = '', ...others] = textBlocks(message.content)
  if (others.length === 0) return <AnimatedEmojiText text={beginning} emojiSize={EMOJI_SIZE} />
  return (
    <>
      <AnimatedEmojiText text={`${beginning.trimEnd()}…`} emojiSize={EMOJI_SIZE} />
      <ShowAll message={message} />
    </>
  )
}

function ShowAll({ message }: { message: MessageItem }) {
  useLanguage()
  const actions = useMessageActions()
  if (!actions) return null
  const show = (event: MouseEvent) => {
    // A tap on the bubble itself means something else.
    event.stopPropagation()
    actions.showFullText(message)
  }
  return (
    <button type="button" className={styles.all} onClick={show}>
      {localized({ zhCN: '显示全部', zhTW: '顯示全部', en: 'Show all' })}
    </button>
  )
}
