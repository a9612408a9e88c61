import { useLanguage } from '@/core/i18n/languageProvider'
import { chatPreviewLabel } from '@/domain/messages/texts/chatPreviewLabel'
import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-broken-image'
import ImageIcon from '~icons/ic/outline-image'
import type { BubbleProps } from './MessageBubble'
import { BareFacts } from './parts/BareFacts'
import styles from './StickerBubble.module.css'

const SIZE = 150

/** A drawing without a bubble. */
export function StickerBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const { type, mediaUrl, burnAfterRead } = message
  const name = chatPreviewLabel(type)
  return (
    <>
      <div className={styles.sticker} style={{ width: SIZE, height: SIZE }}>
        {mediaUrl ? (
          <MediaThumbnail
            source={mediaUrl}
            alt={name}
            fit="contain"
            width={SIZE}
            height={SIZE}
            decodeWidth={480}
            cache={!burnAfterRead}
            failure={<BrokenIcon />}
          />
        ) : (
          <span role="img" aria-label={name}>
            <ImageIcon />
          </span>
        )}
      </div>
      <BareFacts message={message} />
    </>
  )
}
