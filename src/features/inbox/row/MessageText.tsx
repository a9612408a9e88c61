import { localized } from '@/core/i18n/localized'
import { emojiPieces } from '@/shared/widgets/emoji/emojiPieces'
import { StillEmoji } from '@/shared/widgets/emoji/StillEmoji'
import { firstMessageInvitation } from './firstMessageInvitation'
import styles from './MessageText.module.css'

const MOST_LARGE_EMOJI = 3
/** More than one line holds, however long the message is. */
const MOST_LETTERS = 200

/** A message in one line; up to three emoji that stand alone are a little larger. */
export function MessageText({ prefix, text }: { prefix: string; text: string }) {
  if (!prefix && !text)
    return <span className={styles.text}>{localized(firstMessageInvitation)}</span>
  const pieces = emojiPieces(text.trim().slice(0, MOST_LETTERS))
  const isOnlyEmoji =
    pieces.length <= MOST_LARGE_EMOJI && pieces.every((piece) => typeof piece === 'object')
  return (
    <span className={styles.text}>
      {prefix}
      {pieces.map((piece, index) =>
        typeof piece === 'string' ? (
          piece
        ) : (
          <StillEmoji key={index} {...piece} size={isOnlyEmoji ? 20 : 18} />
        ),
      )}
    </span>
  )
}
