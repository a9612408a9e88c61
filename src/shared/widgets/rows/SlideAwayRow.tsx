import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { followRowGestures, slideTo } from '@/shared/utils/followRowGestures'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import DeleteIcon from '~icons/ic/round-delete'
import styles from './SlideAwayRow.module.css'

interface Props {
  /** The row was slid far aside; it comes back and stays until it is really gone. */
  onAway: () => void
  onLongPress?: () => void
  children: ReactNode
}

/** A row that goes when it is slid aside. There has to be another way for those who use no finger. */
export function SlideAwayRow({ onAway, onLongPress, children }: Props) {
  const surface = useRef<HTMLDivElement>(null)
  const goAway = useEffectEvent(onAway)
  const hold = useEffectEvent(() => onLongPress?.())
  useEffect(() => {
    const row = surface.current
    if (!row) return
    return followRowGestures(row, {
      maySlide: () => true,
      onSlideStart: () => {},
      onSlideEnd: (isFar) => {
        slideTo(row, 0)
        if (isFar) goAway()
      },
      onLongPress: () => hold(),
    })
  }, [])
  return (
    <div ref={passFocusOn} className={styles.row}>
      <DeleteIcon className={styles.delete} />
      <div ref={surface} className={styles.surface}>
        {children}
      </div>
    </div>
  )
}
