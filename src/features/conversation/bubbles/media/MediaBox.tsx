import { type CSSProperties, type ReactNode, useState } from 'react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { mediaName } from '@/domain/messages/texts/mediaName'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import BrokenIcon from '~icons/ic/outline-broken-image'
import { useMessageActions } from '../BubbleScope'
import styles from './MediaBox.module.css'
import { useMediaRatio } from './useMediaRatio'

interface Props {
  message: MessageItem
  /** Tried one after the other. */
  sources: readonly string[]
  fit?: 'cover' | 'contain'
  /** Until the picture is there. */
  placeholder?: ReactNode
  /** Stands where no picture can be had. */
  missing?: ReactNode
  /** Lies over the picture. */
  children?: ReactNode
  onPress?: () => void
}

/** A picture in the place that is kept for it; a tap opens it. */
export function MediaBox(props: Props) {
  const { message, sources, fit, placeholder, missing, children, onPress } = props
  const actions = useMessageActions()
  const { ratio, measure } = useMediaRatio(message)
  const [broken, setBroken] = useState<readonly string[]>([])
  const source = sources.find((each) => !broken.includes(each)) ?? sources.at(-1) ?? ''
  const isTall = ratio < 0.5
  const place: CSSProperties & Record<'--ratio', number> = {
    '--ratio': Math.min(2, Math.max(0.5, ratio)),
  }
  return (
    <div className={isTall && message.type !== 'video' ? styles.tall : styles.box} style={place}>
      <div className={styles.picture}>
        {source ? (
          <MediaImage
            source={source}
            fit={fit}
            position={isTall ? 'top' : undefined}
            cache={!message.burnAfterRead}
            placeholder={placeholder}
            failure={missing}
            onLoad={measure}
            onError={() => setBroken([...broken, source])}
          />
        ) : (
          (missing ?? <BrokenIcon />)
        )}
      </div>
      {children}
      <button
        type="button"
        className={styles.open}
        aria-label={mediaName(message)}
        disabled={!actions}
        onPointerDown={onPress}
        onClick={() => actions?.openMedia(message)}
      />
    </div>
  )
}
