import { useState } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { useWatch } from '@/core/container/react'
import { isWithin } from '@/core/utils/isWithin'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { playsSentStickersProvider, playsStickersProvider } from '@/domain/stickers/stickerSettings'
import { StillEmoji } from '@/shared/widgets/emoji/StillEmoji'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './EmojiBubble.module.css'
import type { BubbleProps } from './MessageBubble'
import { BareFacts } from './parts/BareFacts'

/** Pixels, by how many there are. */
const sizes = [100, 80, 64]

interface Props extends BubbleProps {
  emojis: readonly string[]
}

/** A few emojis, large and without a bubble. */
export function EmojiBubble({ emojis, row: { message } }: Props) {
  const size = sizes[emojis.length - 1] ?? 64
  const moves = useMoves(message)
  return (
    <>
      <div className={styles.emojis}>
        {emojis.map((emoji, index) => (
          <LargeEmoji key={index} emoji={emoji} size={size} moves={moves} />
        ))}
      </div>
      <BareFacts message={message} />
    </>
  )
}

const JUST_SENT_MS = 5_000

/** As the user wants it: always, or at least when they have just sent it. */
function useMoves({ isMe, createdAt }: MessageItem): boolean {
  const [isJustSent] = useState(() => isMe && isWithin(JUST_SENT_MS, createdAt.getTime()))
  const playsSent = useWatch(playsSentStickersProvider)
  return useWatch(playsStickersProvider) || (playsSent && isJustSent)
}

function LargeEmoji({ emoji, size, moves }: { emoji: string; size: number; moves: boolean }) {
  const animation = EmojiAnimations.findByEmoji(emoji)
  const still = (
    <span className={styles.still} style={{ width: size, height: size, fontSize: size * 0.8 }}>
      {emoji}
    </span>
  )
  if (!animation) return still
  if (!moves) return <StillEmoji emoji={emoji} animation={animation.path} size={size} />
  return (
    <VisibleLottie asset={animation.path} size={size}>
      {still}
    </VisibleLottie>
  )
}
