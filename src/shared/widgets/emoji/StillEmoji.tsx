import { useSyncExternalStore } from 'react'
import type { EmojiPiece } from './emojiPieces'
import styles from './StillEmoji.module.css'
import { stillPictures } from './stillPictures'

interface Props extends EmojiPiece {
  /** Edge in pixels. */
  size: number
}

/** An emoji as the client draws it, but standing still: for lists, where many would move at once. */
export function StillEmoji({ emoji, animation, size }: Props) {
  const address = useSyncExternalStore(stillPictures.subscribe, () =>
    animation ? stillPictures.addressOf(animation) : undefined,
  )
  if (address) {
    return <img className={styles.picture} src={address} alt={emoji} width={size} height={size} />
  }
  return (
    <span className={styles.letter} style={{ fontSize: size * 0.8 }}>
      {emoji}
    </span>
  )
}
