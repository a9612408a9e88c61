import type { ReactNode } from 'react'
import { MOST_PHOTOS } from '@/domain/moments/publishing/WrittenMoment'
import styles from './TimelinePickerGrid.module.css'

interface Props {
  /** One square for each photo or video that was chosen. */
  children: readonly ReactNode[]
  /** Stands after them while there is room for more. */
  addButton: ReactNode
}

/** What was chosen for a moment, three in a row. */
export function TimelinePickerGrid({ children, addButton }: Props) {
  return (
    <div className={styles.grid}>
      {children}
      {children.length < MOST_PHOTOS && addButton}
    </div>
  )
}
