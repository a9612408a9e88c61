import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { ChatCountdown } from '@/domain/messages/ChatCountdown'
import EndedIcon from '~icons/ic/outline-check-circle'
import TimerIcon from '~icons/ic/outline-timer'
import styles from './CountdownFace.module.css'

interface Props {
  countdown: ChatCountdown
  /** Seconds; 0 when it has ended. */
  left: number
}

export function CountdownFace({ countdown: { title, seconds, color }, left }: Props) {
  useLanguage()
  const isEnded = left === 0
  const status = isEnded ? localized(ended) : fill(localized(running), { seconds })
  const spoken = isEnded ? status : fill(localized(remaining), { left })
  const Icon = isEnded ? EndedIcon : TimerIcon
  return (
    <div
      className={`${styles.card} ${styles[isEnded ? 'ended' : color]}`}
      role="img"
      aria-label={`${title}，${spoken}`}
    >
      <div className={styles.title}>{title}</div>
      <div className={styles.status}>
        <Icon />
        {status}
      </div>
      <div className={styles.left}>{left}</div>
      <div className={styles.track}>
        <div style={{ width: `${(left / seconds) * 100}%` }} />
      </div>
    </div>
  )
}

const ended: Texts = { zhCN: '已结束', zhTW: '已結束', en: 'Ended' }

const running: Texts = {
  zhCN: '{seconds} 秒倒计时',
  zhTW: '{seconds} 秒倒數',
  en: '{seconds}s countdown',
}

const remaining: Texts = {
  zhCN: '剩余 {left} 秒',
  zhTW: '剩餘 {left} 秒',
  en: '{left} {left:second|seconds} remaining',
}
