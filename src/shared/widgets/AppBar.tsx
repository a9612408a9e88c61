import type { ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { usePageHeading } from '@/shared/router/usePageHeading'
import ArrowBack from '~icons/ic/round-arrow-back-ios-new'
import styles from './AppBar.module.css'
import { IconButton } from './IconButton'

interface Props {
  title?: ReactNode
  /** `none` on the first page of a tab; a view of one's own in place of the arrow otherwise. */
  leading?: ReactNode | 'none'
  actions?: ReactNode
}

/** The bar at the top of a page: the way back, the centred title, the page's actions. */
export function AppBar({ title, leading, actions }: Props) {
  const heading = usePageHeading()
  return (
    <header className={styles.bar}>
      <div className={styles.side}>{leading === 'none' ? null : (leading ?? <BackButton />)}</div>
      <h1 ref={heading} className={styles.title} tabIndex={-1}>
        {title}
      </h1>
      <div className={`${styles.side} ${styles.actions}`}>{actions}</div>
    </header>
  )
}

export function BackButton({ disabled }: { disabled?: boolean }) {
  useLanguage()
  const close = useClose()
  return (
    <IconButton
      icon={<ArrowBack />}
      label={text('back')}
      disabled={disabled}
      onClick={() => close()}
    />
  )
}
