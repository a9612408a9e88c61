import { type ReactNode, useEffect, useRef } from 'react'
import { playWhileVisible } from './playWhileVisible'
import styles from './VisibleLottie.module.css'

interface Props {
  /** A file of the client's own, such as `assets/emoji/lottie/joy.json`. */
  asset: string
  width: number
  height: number
  /** Stands there for those who read or copy the text, and when the animation cannot be shown. */
  children?: ReactNode
}

/** An animation that runs for ever, but only while it can be seen. */
export function VisibleLottie({ asset, width, height, children }: Props) {
  const stage = useRef<HTMLSpanElement>(null)
  useEffect(() => (stage.current ? playWhileVisible(stage.current, asset) : undefined), [asset])
  return (
    <span className={styles.box} style={{ width, height }}>
      <span ref={stage} className={styles.stage} aria-hidden="true" />
      <span className={styles.text}>{children}</span>
    </span>
  )
}
