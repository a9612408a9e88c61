import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { hapticTick } from '@/platform/haptics'
import { followRowGestures, OPEN_OFFSET, slideTo } from '@/shared/utils/followRowGestures'
import styles from './SlidingRow.module.css'
import type { SwipeAction } from './SwipeAction'
import { SwipeActions } from './SwipeActions'

/** How far the row lies to the left when nobody holds it. */
const restingPlaces = { closed: 0, open: OPEN_OFFSET, confirming: 161 }

type Stage = keyof typeof restingPlaces

interface Props {
  isPinned: boolean
  onTap: () => void
  onLongPress?: () => void
  /** What the row lays open when it is slid to the left; without it, it cannot be slid. */
  actions?: {
    readonly chat: ChatItem
    readonly onAction: (action: SwipeAction) => void
  }
  children: ReactNode
}

/** A row of the inbox: it can be tapped, held, and slid aside. */
export function SlidingRow({ isPinned, onTap, onLongPress, actions, children }: Props) {
  const row = useRef<HTMLDivElement>(null)
  const surface = useRef<HTMLButtonElement>(null)
  const [stage, setStage] = useState<Stage>('closed')
  const [showsActions, setShowsActions] = useState(false)

  const rest = (next: Stage) => {
    setStage(next)
    if (surface.current) slideTo(surface.current, restingPlaces[next])
  }

  const maySlide = useEffectEvent(() => actions !== undefined && stage !== 'confirming')
  const onSlideEnd = useEffectEvent((isOpen: boolean) => rest(isOpen ? 'open' : 'closed'))
  const hold = useEffectEvent(() => {
    if (!onLongPress) return
    hapticTick('heavy')
    onLongPress()
  })
  useEffect(() => {
    if (!surface.current) return
    return followRowGestures(surface.current, {
      maySlide: () => maySlide(),
      onSlideStart: () => setShowsActions(true),
      onSlideEnd: (isOpen) => onSlideEnd(isOpen),
      onLongPress: () => hold(),
    })
  }, [])

  const isOpen = stage !== 'closed'
  const close = useEffectEvent(() => rest('closed'))
  useEffect(() => {
    const page = row.current?.ownerDocument
    if (!isOpen || !page) return
    const pressed = ({ target }: PointerEvent) => {
      if (target instanceof Node && !row.current?.contains(target)) close()
    }
    page.addEventListener('pointerdown', pressed)
    return () => page.removeEventListener('pointerdown', pressed)
  }, [isOpen])

  const tap = () => {
    if (isOpen) return rest('closed')
    hapticTick('selection')
    onTap()
  }
  const act = (action: SwipeAction) => {
    hapticTick(action === 'delete' ? 'heavy' : 'medium')
    rest('closed')
    actions?.onAction(action)
  }
  const askToDelete = () => {
    hapticTick('medium')
    rest('confirming')
  }

  return (
    <div ref={row} className={styles.row}>
      {showsActions && actions && (
        <div className={styles.actions} inert={!isOpen}>
          <SwipeActions
            chat={actions.chat}
            isConfirming={stage === 'confirming'}
            onAction={act}
            onDelete={askToDelete}
          />
        </div>
      )}
      <button
        ref={surface}
        type="button"
        className={isPinned ? `${styles.surface} ${styles.pinned}` : styles.surface}
        data-key="conversation-row-surface"
        onClick={tap}
        onTransitionEnd={() => setShowsActions(isOpen)}
      >
        {children}
      </button>
    </div>
  )
}
