import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
} from 'react'
import { followPinch, type Pinch, type PinchOptions } from './followPinch'
import styles from './ZoomArea.module.css'

interface Props extends Partial<PinchOptions> {
  /** For buttons that do what fingers can. */
  ref?: Ref<Pick<Pinch, 'zoomBy'>>
  children: ReactNode
}

/** Shows one thing as large as there is room; two fingers bring it closer. */
export function ZoomArea({ ref, maxScale = 8, children, ...options }: Props) {
  const view = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const pinch = useRef<Pinch>(undefined)
  const current = useEffectEvent(() => ({ maxScale, ...options }))
  useEffect(() => {
    if (!view.current || !content.current) return
    const following = followPinch(view.current, content.current, () => current())
    pinch.current = following
    return () => following.stop()
  }, [])
  useImperativeHandle(ref, () => ({ zoomBy: (factor) => pinch.current?.zoomBy(factor) }), [])
  return (
    <div ref={view} className={styles.view}>
      <div ref={content} className={styles.content}>
        {children}
      </div>
    </div>
  )
}
