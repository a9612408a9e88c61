import type { ReactNode, Ref } from 'react'
import { AppBar } from './AppBar'
import styles from './Page.module.css'

interface Props {
  title?: ReactNode
  leading?: ReactNode | 'none'
  actions?: ReactNode
  /** Stands below the scrolling part, above the keyboard. */
  footer?: ReactNode
  children: ReactNode
  scroller?: Ref<HTMLDivElement>
}

/** An ordinary page: its bar stays, its content scrolls. */
export function Page({ title, leading, actions, footer, children, scroller }: Props) {
  return (
    <>
      <AppBar title={title} leading={leading} actions={actions} />
      <div className={styles.content} ref={scroller}>
        {children}
      </div>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </>
  )
}
