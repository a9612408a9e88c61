/**
 * Keeps the rows in view in their place while rows below them grow. Engines with scroll anchoring do
 * that by themselves; this serves the others (Safari before 27).
 */
export function holdPosition(scroller: HTMLElement, content: HTMLElement): () => void {
  if (CSS.supports('overflow-anchor', 'auto')) return () => {}

  let held: { row: Element; top: number; scrollTop: number } | undefined
  const hold = () => {
    const edge = scroller.getBoundingClientRect().top
    const row = [...content.querySelectorAll('[data-row]')].find(
      (candidate) => candidate.getBoundingClientRect().top >= edge,
    )
    held = row && { row, top: row.getBoundingClientRect().top, scrollTop: scroller.scrollTop }
  }
  const correct = () => {
    if (held?.row.isConnected && scroller.scrollTop !== 0) {
      const moved = held.row.getBoundingClientRect().top - held.top
      const drift = moved + scroller.scrollTop - held.scrollTop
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
