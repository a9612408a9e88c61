import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { mediaName } from '@/domain/messages/texts/mediaName'
import { MediaActions } from './actions/MediaActions'
import { MediaPage } from './MediaPage'
import { MediaGone } from './stage/MediaGone'
import { MessageMedia } from './stage/MessageMedia'

/** The picture or video of one message alone; it goes when the message burns. */
export function MessageMediaPage({ message }: { message: MessageItem }) {
  useLanguage()
  const isThere = useWatch(messageListProvider(message.chatId), (rows) =>
    rows.some(({ id, isDeleted }) => id === message.id && !isDeleted),
  )
  return (
    <MediaPage title={mediaName(message)} actions={isThere && <MediaActions message={message} />}>
      {isThere ? <MessageMedia message={message} /> : <MediaGone />}
    </MediaPage>
  )
}
