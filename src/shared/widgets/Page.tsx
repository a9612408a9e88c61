import type { ReactNode, Ref } from 'react'
import { AppBar } from './AppBar'
import styles from './Page.module.css'
import { PullToRefresh } from './PullToRefresh'

interface Props {
  title?: ReactNode
  leading?: ReactNode | 'none'
  actions?: ReactNode
  /** Stands below the scrolling part, above the keyboard. */
  footer?: ReactNode
  children: ReactNode
  /** Pulling the page down at its top loads it anew. */
  onRefresh?: () => Promise<unknown>
  scroller?: Ref<HTMLDivElement>
}

/** An ordinary page: its bar stays, its content scrolls. */
export function Page(props: Props) {
  const { title, leading, actions, footer, children, onRefresh, scroller } = props
  return (
    <>
      <AppBar title={title} leading={leading} actions={actions} />
      {onRefresh ? (
        <PullToRefresh className={styles.content} onRefresh={onRefresh} scroller={scroller}>
          {children}
        </PullToRefresh>
      ) : (
        <div className={styles.content} ref={scroller}>
          {children}
        </div>
      )}
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </>
  )
}
