import { localized } from '@/core/i18n/localized'
import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { WholeText } from '@/shared/widgets/WholeText'
import styles from './MomentText.module.css'

const MOST_LETTERS = 500
const MOST_LINES = 10

interface Props {
  text: string
  /** Of a list: a long text shows its beginning there, and leads to the whole. */
  onWhole?: (() => void) | undefined
}

export function MomentText({ text, onWhole }: Props) {
  const isLong = text.length > MOST_LETTERS || text.split('\n', MOST_LINES + 1).length > MOST_LINES
  if (!onWhole || !isLong) {
    return <WholeText className={styles.text} text={text} />
  }
  return (
    <>
      <AnimatedEmojiText
        className={styles.beginning}
        text={text.slice(0, MOST_LETTERS)}
        emojiSize={20}
        maxLines={MOST_LINES}
      />
      <button type="button" className={styles.whole} onClick={onWhole}>
        {localized({ zhCN: '全文', zhTW: '全文', en: 'Full text' })}
      </button>
    </>
  )
}
