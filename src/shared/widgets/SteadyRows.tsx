import { type ReactElement, type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { Virtualizer, type VirtualizerHandle } from 'virtua'

interface Row {
  readonly id: number | string
}

interface Props<Item> {
  rows: readonly Item[]
  scroller: RefObject<HTMLElement | null>
  /** Draws one row. */
  children: (row: Item, index: number) => ReactElement
}

/** Any number of rows that one answers. Those in view stay there when others come or go above them. */
export function SteadyRows<Item extends Row>({ rows, scroller, children }: Props<Item>) {
  const list = useRef<VirtualizerHandle>(null)
  const [drawn, setDrawn] = useState(rows)
  // The list takes changes at one end at a time: those above come first, the others before anybody sees it.
  useLayoutEffect(() => setDrawn(rows), [rows])
  const shown = list.current && drawn !== rows ? withChangesAbove(list.current, drawn, rows) : rows
  return (
    <Virtualizer ref={list} data={shown} scrollRef={scroller} shift={shown !== rows}>
      {children}
    </Virtualizer>
  )
}

/** From the first row in view on, all is as before. Whoever is at the top sees what comes there. */
function withChangesAbove<Item extends Row>(
  { scrollOffset, findItemIndex }: VirtualizerHandle,
  before: readonly Item[],
  after: readonly Item[],
): readonly Item[] {
  if (scrollOffset <= 0) return before
  const kept = before.slice(findItemIndex(scrollOffset))
  const ids = new Set(kept.map(({ id }) => id))
  const next = after.findIndex(({ id }) => ids.has(id))
  return next < 0 ? before : [...after.slice(0, next), ...kept]
}
