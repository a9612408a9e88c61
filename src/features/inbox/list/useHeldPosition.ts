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
    const haveMoved =
      start !== before.start || keys.some((key, place) => key !== before.keys[place])
    const box = scroller.current
    // Under an open conversation, a look at the scroller would have the whole inbox laid out.
    if (!box || !haveMoved) return
    const place = (box.scrollTop - before.start) / rowHeight
    if (place < 1) return
    const seen = { first: Math.floor(place), last: Math.ceil(place + box.clientHeight / rowHeight) }
    const rows = rowsHeldShift(before.keys, keys, seen)
    const shift = rows * rowHeight + start - before.start
    if (shift !== 0) box.scrollTop += shift
  }, [scroller, keys, start, rowHeight])
}
