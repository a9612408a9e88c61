import { type ReactNode, type Ref, useEffect, useEffectEvent, useRef } from 'react'
import { followPull } from './followPull'
import styles from './PullToRefresh.module.css'
import { Spinner } from './Spinner'

interface Props {
  /** The sign of it stays until this is done. */
  onRefresh: () => Promise<unknown>
  className?: string
  scroller?: Ref<HTMLDivElement>
  children: ReactNode
}

/** A scrolling box that loads its content anew when it is pulled down at its top. */
export function PullToRefresh({ onRefresh, className = '', scroller, children }: Props) {
  const sign = useRef<HTMLDivElement>(null)
  const refresh = useEffectEvent(onRefresh)
  useEffect(() => {
    const box = sign.current?.parentElement
    return box && sign.current ? followPull(box, sign.current, () => refresh()) : undefined
  }, [])
  return (
    <div ref={scroller} className={`${styles.scroller} ${className}`}>
      <div ref={sign} className={styles.sign} aria-hidden="true">
        <span className={styles.disc}>
          <Spinner size={20} />
        </span>
      </div>
      {children}
    </div>
  )
}
