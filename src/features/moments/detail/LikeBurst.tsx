import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './LikeBurst.module.css'

const SIZE = 120

/** Thanks for a like; it goes by itself. */
export function LikeBurst() {
  return (
    <div className={styles.burst} aria-hidden="true">
      <VisibleLottie asset="assets/emoji/lottie/heart_eyes.json" size={SIZE} />
    </div>
  )
}
