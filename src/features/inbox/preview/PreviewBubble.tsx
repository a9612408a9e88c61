import type { CSSProperties } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { clockText } from '@/core/utils/clockText'
import { isLightColor } from '@/core/utils/isLightColor'
import type { ChatAppearance } from '@/domain/appearance/chatAppearanceProvider'
import { firstCharacter } from '@/shared/widgets/avatar/firstCharacter'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import ReadIcon from '~icons/ic/round-done-all'
import styles from './PreviewBubble.module.css'
import type { PreviewMessage } from './previewMessage'

interface Props {
  message: PreviewMessage
  /** Between two people nobody has to be named. */
  isPrivate: boolean
  appearance: ChatAppearance
}

/** More than fits the preview. */
const MOST_LETTERS = 2_000

/** One message in small. */
export function PreviewBubble({ message, isPrivate, appearance }: Props) {
  const { look, text, isMine, senderName } = message
  if (look === 'notice') return <span className={styles.notice}>{text}</span>
  if (look === 'emoji') {
    return (
      <span className={isMine ? styles.mine : styles.other}>
        <span className={styles.emoji}>
          <LargeEmoji emoji={text} />
          <Footer message={message} />
        </span>
      </span>
    )
  }
  const { outgoing, incoming } = appearance.bubbles
  const background = isMine ? outgoing : incoming
  const colors: CSSProperties = {
    background,
    color: isLightColor(background) ? 'rgb(0 0 0 / 87%)' : '#ffffff',
    fontSize: appearance.fontSize,
  }
  const isNamed = !isMine && !isPrivate
  return (
    <span className={isMine ? styles.mine : styles.other}>
      {isNamed && (
        <span className={styles.initial} style={{ background: colorOf(senderName) }}>
          {(firstCharacter(senderName) || '?').toUpperCase()}
        </span>
      )}
      <span className={styles.bubble} style={colors}>
        {isNamed && senderName && (
          <span className={styles.sender} style={{ color: colorOf(senderName) }}>
            {senderName}
          </span>
        )}
        <span className={styles.words}>{text.slice(0, MOST_LETTERS)}</span>
        <Footer message={message} />
      </span>
    </span>
  )
}

function LargeEmoji({ emoji }: { emoji: string }) {
  const letter = <span className={styles.letter}>{emoji}</span>
  const animation = EmojiAnimations.findByEmoji(emoji)
  if (!animation) return letter
  return (
    <VisibleLottie asset={animation.path} size={80}>
      {letter}
    </VisibleLottie>
  )
}

function Footer({ message: { createdAt, isMine } }: { message: PreviewMessage }) {
  return (
    <span className={styles.footer}>
      {clockText(createdAt)}
      {isMine && <ReadIcon />}
    </span>
  )
}

const senderColors = [
  '#e17076',
  '#7bc862',
  '#65aadd',
  '#ee7ae9',
  '#faa05a',
  '#6ec9cb',
  '#e9b44c',
  '#9b59b6',
]

/** The same name always has the same colour. */
function colorOf(name: string): string | undefined {
  let hash = 0
  for (const letter of name) hash = (Math.imul(hash, 31) + (letter.codePointAt(0) ?? 0)) >>> 0
  return senderColors[hash % senderColors.length]
}
