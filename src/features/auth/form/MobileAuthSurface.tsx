import type { CSSProperties, ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { usePageHeading } from '@/shared/router/usePageHeading'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { IconButton } from '@/shared/widgets/IconButton'
import CloseIcon from '~icons/ic/round-close'
import styles from './MobileAuthSurface.module.css'

interface Props {
  title: string
  /** Pixels between title and form, where there is room. */
  gap: number
  onClose?: () => void
  footer?: ReactNode
  children: ReactNode
}

/** What all pages for signing in look like. */
export function MobileAuthSurface({ title, gap, onClose, footer, children }: Props) {
  useLanguage()
  const heading = usePageHeading()
  return (
    <div
      className={onClose ? `${styles.surface} ${styles.closable}` : styles.surface}
      style={{ '--gap': `${gap}px` } as CSSProperties}
      onTouchMove={closeKeyboard}
    >
      <div className={styles.column}>
        <header className={styles.top}>
          {onClose && <IconButton icon={<CloseIcon />} label={text('close')} onClick={onClose} />}
        </header>
        <h1 ref={heading} className={styles.title} tabIndex={-1}>
          {title}
        </h1>
        <main className={styles.body}>{children}</main>
        {footer && <footer className={styles.footer}>{footer}</footer>}
        <div ref={keepFieldInView} className={styles.keyboard} />
      </div>
    </div>
  )
}

/** The keyboard comes after the focus, and covers the lower fields. */
function keepFieldInView(keyboard: HTMLElement | null) {
  if (!keyboard) return undefined
  const observer = new ResizeObserver(() => {
    const focused = document.activeElement
    if (focused instanceof HTMLInputElement) focused.scrollIntoView({ block: 'nearest' })
  })
  observer.observe(keyboard)
  return () => observer.disconnect()
}
