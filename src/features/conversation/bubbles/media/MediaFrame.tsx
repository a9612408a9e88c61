import type { CSSProperties, ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { mediaName } from '@/domain/messages/texts/mediaName'
import { useMessageActions } from '../BubbleScope'
import styles from './MediaFrame.module.css'

interface Props {
  message: MessageItem
  /** Width by height. */
  ratio: number
  picture: ReactNode
  /** Lies over the picture. */
  children?: ReactNode
  onPress?: () => void
}

/** The place that is kept for something to see; a tap opens it. */
export function MediaFrame({ message, ratio, picture, children, onPress }: Props) {
  useLanguage()
  const actions = useMessageActions()
  const place: CSSProperties & Record<'--ratio', number> = {
    '--ratio': Math.min(2, Math.max(0.5, ratio)),
  }
  const isTall = ratio < 0.5 && message.type !== 'video'
  return (
    <div className={isTall ? styles.tall : styles.box} style={place}>
      <div className={styles.picture}>{picture}</div>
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
