/**
 * Keeps the rows in view in their place while rows below them grow. Engines with scroll anchoring do
 * that by themselves; this serves the others (Safari before 27).
 */
export function holdPosition(scroller: HTMLElement, content: HTMLElement): () => void {
  if (CSS.supports('overflow-anchor', 'auto')) return () => {}

  /** Measured from the lower edge: a keyboard that opens takes the rows with it. */
  const placeOf = (row: Element) =>
    row.getBoundingClientRect().top - scroller.getBoundingClientRect().bottom

  /** Whoever was taken to another row does not want the old one held. */
  const hasJumped = (from: number) => Math.abs(scroller.scrollTop - from) > scroller.clientHeight

  let held: { row: Element; place: number; scrollTop: number } | undefined
  const hold = () => {
    const edge = scroller.getBoundingClientRect().top
    const row = [...content.querySelectorAll('[data-row]')].find(
      (candidate) => candidate.getBoundingClientRect().top >= edge,
    )
    held = row && { row, place: placeOf(row), scrollTop: scroller.scrollTop }
  }
  const correct = () => {
    // Heights that are no whole pixels can end the list at 1.
    const isAtEnd = Math.abs(scroller.scrollTop) < 2
    if (held?.row.isConnected && !isAtEnd && !hasJumped(held.scrollTop)) {
      const moved = placeOf(held.row) - held.place
      // A list that has become shorter has taken the view along.
      const oldest = scroller.clientHeight - scroller.scrollHeight
      const drift = moved + scroller.scrollTop - Math.max(held.scrollTop, oldest)
      if (Math.abs(drift) >= 1) scroller.scrollTop += drift
    }
    hold()
  }
  const resized = new ResizeObserver(correct)
  resized.observe(content)
  scroller.addEventListener('scroll', correct, { passive: true })
  return () => {
    resized.disconnect()
    scroller.removeEventListener('scroll', correct)
  }
}
