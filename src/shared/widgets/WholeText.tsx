import { textBlocks } from '../utils/textBlocks'
import { AnimatedEmojiText } from './emoji/AnimatedEmojiText'
import styles from './WholeText.module.css'

/** All that somebody has written. Of a very long text, only what is near the view is drawn. */
export function WholeText({ text, className }: { text: string; className: string | undefined }) {
  return (
    <span className={className}>
      {textBlocks(text).map((block, index) => (
        <AnimatedEmojiText key={index} className={styles.block} text={block} emojiSize={20} />
      ))}
    </span>
  )
}
