import type { ReactNode, Ref } from 'react'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import styles from './PickList.module.css'

/** The part of a sheet that scrolls, below its title and its search field. */
export function PickList({ ref, children }: { ref?: Ref<HTMLDivElement>; children: ReactNode }) {
  return (
    <div ref={ref} className={styles.list} onTouchMove={closeKeyboard}>
      {children}
    </div>
  )
}
