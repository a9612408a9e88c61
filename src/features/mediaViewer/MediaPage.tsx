import type { ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { usePageHeading } from '@/shared/router/usePageHeading'
import { useWindowEvent } from '@/shared/router/useWindowEvent'
import { useWindowPreview } from '@/shared/router/useWindowPreview'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spoken } from '@/shared/widgets/Spoken'
import CloseIcon from '~icons/ic/round-close'
import styles from './MediaPage.module.css'

interface Props {
  /** Read out when the page opens. */
  title: string
  children: ReactNode
  /** In the middle of the bar. */
  bar?: ReactNode
  /** Buttons at its end. */
  actions?: ReactNode
  onStep?: (direction: -1 | 1) => void
}

/** A picture or video as large as the screen, with a bar above it. */
export function MediaPage({ title, children, bar, actions, onStep }: Props) {
  useLanguage()
  const close = useClose()
  const heading = usePageHeading()
  useWindowPreview()
  // What had the focus may be gone, such as the button that loads a photo again.
  useWindowEvent('keydown', ({ key, target }) => {
    if (key === 'Escape') close()
    // The arrows move a slider, too.
    if (target instanceof HTMLInputElement) return
    if (key === 'ArrowLeft') onStep?.(-1)
    if (key === 'ArrowRight') onStep?.(1)
  })
  return (
    <div className={styles.page}>
      <h1 ref={heading} tabIndex={-1}>
        <Spoken>{title}</Spoken>
      </h1>
      {children}
      <header className={styles.bar}>
        <div className={styles.side}>
          <IconButton icon={<CloseIcon />} label={text('close')} onClick={() => close()} />
        </div>
        {bar}
        <div className={styles.side}>{actions}</div>
      </header>
    </div>
  )
}
