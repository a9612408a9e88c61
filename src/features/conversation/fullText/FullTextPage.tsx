import { useEffect, useMemo, useRef } from 'react'
import { Virtualizer } from 'virtua'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { useClose } from '@/shared/router/page'
import { textBlocks } from '@/shared/utils/textBlocks'
import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { Page } from '@/shared/widgets/Page'
import styles from './FullTextPage.module.css'

interface Props {
  message: MessageItem
  /** Pixels. */
  fontSize: number
}

/** All that a message says, however long; only what is near the view is drawn. */
export function FullTextPage({ message: { chatId, id }, fontSize }: Props) {
  useLanguage()
  const close = useClose()
  const scroller = useRef<HTMLDivElement>(null)
  const text = useWatch(
    messageListProvider(chatId),
    (messages) => messages.find((message) => message.id === id && !message.isDeleted)?.content,
  )
  const blocks = useMemo(() => textBlocks(text ?? ''), [text])

  // Recalled, deleted or burnt: nobody goes on reading it here.
  const isGone = text === undefined
  useEffect(() => {
    if (isGone) close()
  }, [isGone, close])

  return (
    <Page title={localized(fullText)} scroller={scroller}>
      <div className={styles.text} style={{ fontSize }}>
        <Virtualizer data={blocks} scrollRef={scroller}>
          {(block, index) => <AnimatedEmojiText key={index} text={block} emojiSize={24} />}
        </Virtualizer>
      </div>
    </Page>
  )
}

const fullText = { zhCN: '消息全文', zhTW: '訊息全文', en: 'Full message' }
