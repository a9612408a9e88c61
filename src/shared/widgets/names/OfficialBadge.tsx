import type { CSSProperties } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import CheckIcon from '~icons/ic/round-check'
import styles from './OfficialBadge.module.css'

/** Marks the accounts, groups and channels of the maker. */
export function OfficialBadge({ size }: { size: number }) {
  useLanguage()
  return (
    <span
      className={styles.badge}
      style={{ '--size': `${size}px` } as CSSProperties}
      role="img"
      aria-label={localized({ zhCN: '官方', zhTW: '官方', en: 'Official' })}
    >
      <CheckIcon />
    </span>
  )
}
