import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { clockText } from '@/core/utils/clockText'
import styles from './MessageFacts.module.css'

export function Edited() {
  useLanguage()
  return <span className={styles.edited}>{text('edited')}</span>
}

/** The time of day. */
export function SentAt({ time }: { time: Date }) {
  return <time className={styles.time}>{clockText(time)}</time>
}
