import { mediaImageVariant } from '@/domain/media/mediaImageVariant'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { isGifRow } from '@/domain/messages/sending/isGifRow'
import { mediaName } from '@/domain/messages/texts/mediaName'
import { ZoomablePhoto } from './photo/ZoomablePhoto'
import { VideoPlayer } from './video/VideoPlayer'

interface Props {
  message: MessageItem
  onStep?: (direction: -1 | 1) => void
}

/** What a message shows, as large as the screen. */
export function MessageMedia({ message, onStep }: Props) {
  const { type, mediaUrl = '', thumbnail, mediaWidth, mediaHeight, burnAfterRead } = message
  const cache = !burnAfterRead
  if (type === 'video') {
    return <VideoPlayer source={mediaUrl} cover={thumbnail} cache={cache} onStep={onStep} />
  }
  const source = mediaUrl || thumbnail || ''
  return (
    <ZoomablePhoto
      source={mediaImageVariant(source, 1280)}
      thumbnail={isGifRow(message) ? undefined : thumbnail || mediaImageVariant(source, 480)}
      name={mediaName(message)}
      width={mediaWidth}
      height={mediaHeight}
      cache={cache}
      onStep={onStep}
    />
  )
}
