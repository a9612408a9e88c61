import { type ReactNode, useState } from 'react'
import { useBackGuard } from '@/shared/router/page'
import styles from './PanelPlace.module.css'

interface Props<Panel> {
  /** The panel that stands in the keyboard's place. */
  panel: Panel | undefined
  /** The user has gone back. */
  onClose: () => void
  /** Draws a panel. */
  children: (panel: Panel) => ReactNode
}

/** Where keyboard and panel take turns, without what stands above moving in between. */
export function PanelPlace<Panel extends string>({ panel, onClose, children }: Props<Panel>) {
  const isOpen = panel !== undefined
  /** What is drawn, also while it goes. */
  const [shown, setShown] = useState(panel)
  if (panel && panel !== shown) setShown(panel)
  useBackGuard(() => {
    if (isOpen) onClose()
    return isOpen
  })
  return (
    <div className={styles.place} data-panel={panel}>
      <div
        className={isOpen ? styles.open : styles.closed}
        inert={!isOpen}
        onTransitionEnd={({ target, currentTarget }) => {
          if (target === currentTarget && !isOpen) setShown(undefined)
        }}
      >
        {shown && children(shown)}
      </div>
    </div>
  )
}
