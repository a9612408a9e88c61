import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { StillEmoji } from '@/shared/widgets/emoji/StillEmoji'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './showComponents.module.css'

export function Emoji() {
  return (
    <section>
      <h2>AnimatedEmojiText, VisibleLottie, StillEmoji</h2>
      <AnimatedEmojiText text="Thanks 🎉 see you at www.example.com 🚀, bring the 🦊 and ❤️" />
      <AnimatedEmojiText
        text={'Two lines, whatever comes 😂 '.repeat(5)}
        emojiSize={18}
        maxLines={2}
      />
      <div>
        <StillEmoji emoji="🚀" animation="assets/emoji/lottie/rocket.json" size={44} />
        <StillEmoji emoji="🦊" animation={undefined} size={44} />
      </div>
      <div className={styles.row}>
        <VisibleLottie asset="assets/emoji/lottie/none.json" size={44}>
          🫥
        </VisibleLottie>
        {EmojiAnimations.all.map(({ path, emoji }) => (
          <VisibleLottie key={path} asset={path} size={44}>
            {emoji}
          </VisibleLottie>
        ))}
      </div>
    </section>
  )
}
