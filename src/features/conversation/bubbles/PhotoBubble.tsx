import { useContainer } from '@/core/container/react'
import { mediaImageVariant } from '@/domain/media/mediaImageVariant'
import { preloadPicture } from '@/domain/media/preloadPicture'
import { isBrowsable } from '@/domain/messages/isBrowsable'
import { isUnsent, type MessageItem } from '@/domain/messages/MessageItem'
import { gifDisplayCaption } from '@/domain/messages/sending/chatGif'
import { isGifRow } from '@/domain/messages/sending/isGifRow'
import FailedIcon from '~icons/ic/round-error-outline'
import WaitingIcon from '~icons/ic/round-hourglass-empty'
import type { BubbleProps } from './MessageBubble'
import { MediaBox } from './media/MediaBox'
import { MediaFacts } from './media/MediaFacts'
import { BareFacts } from './parts/BareFacts'
import { BubbleBox } from './parts/BubbleBox'
import { MessageWords } from './parts/MessageWords'

/** A photo or GIF, and its caption in a bubble below. */
export function PhotoBubble({ row: { message } }: BubbleProps) {
  const isGif = isGifRow(message)
  const caption = isGif ? gifCaption(message) : message.content.trim()
  return (
    <>
      {isGif ? <Gif message={message} /> : <Photo message={message} hasCaption={caption !== ''} />}
      {caption && (
        <BubbleBox message={message}>
          <MessageWords message={{ ...message, content: caption }} />
        </BubbleBox>
      )}
      {isGif && !caption && <BareFacts message={message} />}
    </>
  )
}

function Photo({ message, hasCaption }: { message: MessageItem; hasCaption: boolean }) {
  const container = useContainer()
  const { thumbnail, mediaUrl: full = '' } = message
  /** The finger is still down: what it opens may be there when it leaves. */
  const prepare = () => {
    if (isBrowsable(message)) preloadPicture(container, mediaImageVariant(full, 1280))
  }
  return (
    <MediaBox
      message={message}
      sources={[thumbnail || mediaImageVariant(full, 480), full].filter(Boolean)}
      onPress={prepare}
    >
      {!hasCaption && <MediaFacts message={message} />}
    </MediaBox>
  )
}

function Gif({ message }: { message: MessageItem }) {
  const { mediaUrl, thumbnail = '', status } = message
  // It begins to play for everybody at once, when the server has it.
  const sources = isUnsent(message) ? [] : [mediaUrl || thumbnail]
  const missing = status === 'failed' ? <FailedIcon /> : <WaitingIcon />
  return (
    <MediaBox
      message={message}
      sources={sources}
      fit="contain"
      missing={isUnsent(message) ? missing : undefined}
    />
  )
}

/** Other clients write the kind of the message where a caption would stand. */
function gifCaption({ content }: MessageItem): string {
  const caption = gifDisplayCaption(content).trim()
  return caption === '[图片]' || caption === '[GIF]' ? '' : caption
}
