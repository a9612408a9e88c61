import type { MessageItem } from '@/domain/messages/MessageItem'
import { mediaName } from '@/domain/messages/texts/mediaName'
import { MediaActions } from './MediaActions'
import { MediaPage } from './MediaPage'
import { MessageMedia } from './MessageMedia'

/** The picture or video of one message alone. */
export function MessageMediaPage({ message }: { message: MessageItem }) {
  return (
    <MediaPage title={mediaName(message)} actions={<MediaActions message={message} />}>
      <MessageMedia message={message} />
    </MediaPage>
  )
}
