import { type ComponentType, memo, useLayoutEffect, useRef, useState } from 'react'
import styles from './Timeline.module.css'
import type { TimelineController } from './TimelineController'
import type { TimelineRow } from './timelineBlocks'
import { watchNearness } from './watchNearness'

interface Props<Row extends TimelineRow> {
  blockKey: number
  rows: readonly Row[]
  RowView: ComponentType<{ row: Row }>
  controller: TimelineController
  drawnAtFirst: boolean
}

/** A guess for rows that were never drawn. */
const ROW_HEIGHT = 95

/** Holds the place of its rows while they are far from the view, and draws them when they come near. */
function Block<Row extends TimelineRow>(props: Props<Row>) {
  const { blockKey, rows, RowView, controller, drawnAtFirst } = props
  const element = useRef<HTMLDivElement>(null)
  const height = useRef(rows.length * ROW_HEIGHT)
  const [drawn, setDrawn] = useState(drawnAtFirst)

  useLayoutEffect(() => {
    const block = element.current
    // A child's effects run before its parents': the scroller is found through the document.
    const scroller = block?.closest('[data-timeline]')
    if (!block || !scroller) return
    let shownAt = 0
    const show = () => {
      shownAt = performance.now()
      setDrawn(true)
    }
    const forget = controller.register(blockKey, { show })
    const stop = watchNearness(scroller, block, (seen) => {
      // Seen before a jump to these rows, and told after it: they would be taken out under the view.
      if (seen.time < shownAt) return
      const { isIntersecting: near, boundingClientRect } = seen
      if (!near && block.childElementCount > 0) height.current = boundingClientRect.height
      // The keyboard would lose its place.
      setDrawn(near || block.contains(document.activeElement))
    })
    return () => {
      forget()
      stop()
    }
  }, [controller, blockKey])

  return (
    <div
      ref={element}
      className={drawn ? styles.block : styles.emptyBlock}
      style={drawn ? undefined : { height: height.current }}
      data-block={blockKey}
    >
      {drawn && rows.map((row) => <RowBox key={row.id} row={row} RowView={RowView} />)}
    </div>
  )
}

export const TimelineBlockView = memo(Block) as typeof Block

function Box<Row extends TimelineRow>({
  row,
  RowView,
}: Pick<Props<Row>, 'RowView'> & { row: Row }) {
  return (
    <div data-row={row.id}>
      <RowView row={row} />
    </div>
  )
}

const RowBox = memo(Box) as typeof Box
