import { type ReactNode, useEffect, useRef } from 'react'
import { followPinch } from './followPinch'
import styles from './ZoomArea.module.css'

/** Shows one thing as large as there is room; two fingers bring it closer. */
export function ZoomArea({ maxScale = 8, children }: { maxScale?: number; children: ReactNode }) {
  const view = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (view.current && content.current) {
      return followPinch(view.current, content.current, maxScale)
    }
  }, [maxScale])
  return (
    <div ref={view} className={styles.view}>
      <div ref={content} className={styles.content}>
        {children}
      </div>
    </div>
  )
}
