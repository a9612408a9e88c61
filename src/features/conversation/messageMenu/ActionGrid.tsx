import { type CSSProperties, useState } from 'react'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import styles from './ActionGrid.module.css'
import type { MessageAction } from './MessageAction'

interface Props {
  actions: readonly MessageAction[]
  columns: number
  /** Pixels. */
  rowHeight: number
  onChoose: (action: MessageAction) => void
}

export function ActionGrid({ actions, columns, rowHeight, onChoose }: Props) {
  const [confirming, setConfirming] = useState<MessageAction>()
  const choose = (action: MessageAction) => {
    if (action.confirm && confirming !== action) setConfirming(action)
    else onChoose(action)
  }
  const style: CSSProperties & Record<'--row', string> = {
    gridTemplateColumns: `repeat(${columns}, minmax(min-content, 1fr))`,
    '--row': `${rowHeight}px`,
  }
  return (
    <div ref={followArrowKeys} className={styles.grid} style={style}>
      {actions.map((action) => {
        const isArmed = confirming === action
        return (
          <button
            key={action.label()}
            type="button"
            className={isArmed ? styles.confirm : styles.action}
            onClick={() => choose(action)}
          >
            {action.icon}
            <span className={styles.label}>{isArmed ? action.confirm?.() : action.label()}</span>
          </button>
        )
      })}
    </div>
  )
}
