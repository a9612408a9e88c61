import { useEffect, useRef } from 'react'
import { localized } from '@/core/i18n/localized'
import { momentTexts } from '@/domain/moments/momentTexts'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './PublishedOverlay.module.css'

/** Milliseconds. */
const SHOWN_FOR_MS = 1_800
const MOVES_FOR_MS = 400

/** Sparkles over the whole client for two seconds. They take no taps. */
export function PublishedOverlay({ onDismiss }: { onDismiss: () => void }) {
  const content = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const element = content.current
    if (!element) return
    const grow = element.animate(
      [
        { opacity: 0, scale: 0.5 },
        { opacity: 1, scale: 1 },
      ],
      { duration: MOVES_FOR_MS, easing: ELASTIC, fill: 'both' },
    )
    let leave: ReturnType<typeof setTimeout>
    const stay = setTimeout(() => {
      grow.reverse()
      leave = setTimeout(onDismiss, MOVES_FOR_MS)
    }, SHOWN_FOR_MS)
    return () => {
      clearTimeout(stay)
      clearTimeout(leave)
    }
  }, [onDismiss])
  return (
    <div className={styles.layer} role="status">
      <div ref={content} className={styles.content}>
        <VisibleLottie asset="assets/emoji/lottie/sparkles.json" size={120} />
        <p className={styles.label}>{localized(momentTexts.published)}</p>
      </div>
    </div>
  )
}

/** Swings past its end and back. */
const ELASTIC =
  'linear(0, 0.42 6%, 1.05 14%, 1.32 20%, 1.2 27%, 0.95 36%, 0.88 42%, 0.97 50%, 1.04 58%, 1.02 66%, 0.99 75%, 1)'
