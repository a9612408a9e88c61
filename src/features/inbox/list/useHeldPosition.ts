import { type RefObject, useLayoutEffect, useRef } from 'react'
import { rowsHeldShift } from './rowsHeldShift'

/**
 * Keeps the rows in place that somebody reads further down, whatever happens above them. At the top
 * of the list, what comes first is seen to come.
 *
 * @param start where the list begins in the scroller, in pixels
 */
export function useHeldPosition(
  scroller: RefObject<HTMLElement | null>,
  keys: readonly string[],
  start: number,
  rowHeight: number,
): void {
  const last = useRef({ keys, start })
  useLayoutEffect(() => {
    const before = last.current
    last.current = { keys, start }
    const box = scroller.current
    if (!box) return
    const place = (box.scrollTop - before.start) / rowHeight
    if (place < 1) return
    const seen = { first: Math.floor(place), last: Math.ceil(place + box.clientHeight / rowHeight) }
    const rows = before.keys === keys ? 0 : rowsHeldShift(before.keys, keys, seen)
    const shift = rows * rowHeight + start - before.start
    if (shift !== 0) box.scrollTop += shift
  }, [scroller, keys, start, rowHeight])
}
