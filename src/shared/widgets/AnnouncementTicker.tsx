import { useEffect, useRef } from 'react'
import styles from './AnnouncementTicker.module.css'
import { scrollSideways } from './scrollSideways'

interface Props {
  text: string
  /** Smaller, and it stands still when all of it can be seen. */
  compact?: boolean
}

/** One line that runs sideways, so that a long text can be read in a small space. */
export function AnnouncementTicker({ text, compact = false }: Props) {
  const line = useRef<HTMLSpanElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text begins anew
  useEffect(
    () => (line.current ? scrollSideways(line.current, compact) : undefined),
    [text, compact],
  )
  const shown = text.replace(/[\r\n\u2028\u2029]+/g, ' ')
  return (
    <span className={compact ? `${styles.view} ${styles.compact}` : styles.view}>
      <span className={styles.spoken}>{text}</span>
      <span ref={line} className={styles.line} data-still="" aria-hidden="true">
        <span className={styles.copy}>
          <span data-text="">{shown}</span>
        </span>
        <span className={styles.copy}>{shown}</span>
      </span>
    </span>
  )
}
