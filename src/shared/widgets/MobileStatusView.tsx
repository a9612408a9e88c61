import type { CSSProperties, ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import CloudOffIcon from '~icons/ic/outline-cloud-off'
import PersonSearchIcon from '~icons/ic/outline-person-search'
import RefreshIcon from '~icons/ic/round-refresh'
import { Button } from './Button'
import styles from './MobileStatusView.module.css'
import { Spinner } from './Spinner'

interface Props {
  icon?: ReactNode
  /** Kept between 20 and 46. */
  iconSize?: number
  title?: string
  message?: string
  action?: ReactNode
  /** Shows a spinner in the icon's place. */
  loading?: boolean
  error?: boolean
}

/** Stands in the middle of a page or list that has nothing else to show. */
export function MobileStatusView(props: Props) {
  const { icon, iconSize = 34, title, message, action, loading = false, error = false } = props
  const size = Math.min(46, Math.max(20, iconSize))
  return (
    <div className={styles.place} role="status" aria-busy={loading}>
      <div className={error ? `${styles.view} ${styles.error}` : styles.view}>
        {loading && <Spinner />}
        {!loading && icon && (
          <div className={styles.icon} style={{ '--size': `${size}px` } as CSSProperties}>
            {icon}
          </div>
        )}
        {title && <p className={styles.title}>{title}</p>}
        {message && <p className={styles.message}>{message}</p>}
        {action && <div className={styles.action}>{action}</div>}
      </div>
    </div>
  )
}

export function EmptyState({ title }: { title: string }) {
  return <MobileStatusView icon={<PersonSearchIcon />} iconSize={40} title={title} />
}

export function ErrorState({ message, onRetry }: { message: string; onRetry: () => void }) {
  useLanguage()
  const retry = (
    <Button look="outlined" icon={<RefreshIcon width={18} height={18} />} onClick={onRetry}>
      {text('retry')}
    </Button>
  )
  return (
    <MobileStatusView
      icon={<CloudOffIcon />}
      title={text('loading_failed')}
      message={message}
      action={retry}
      error
    />
  )
}

export function LoadingState() {
  return <MobileStatusView loading />
}
