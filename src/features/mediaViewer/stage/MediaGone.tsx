import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import styles from './MediaGone.module.css'

/** In place of what was deleted, recalled or burnt while it was shown. */
export function MediaGone() {
  useLanguage()
  return <p className={styles.gone}>{mediaGoneText()}</p>
}

export const mediaGoneText = (): string =>
  localized({ zhCN: '内容已失效', zhTW: '內容已失效', en: 'Media unavailable' })
