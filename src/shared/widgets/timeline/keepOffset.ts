/**
 * A banner, the keyboard or a growing input changes the height of the view: the rows keep their distance
 * from its lower edge. Engines with scroll anchoring would hold them at the upper one.
 */
export function keepOffset(scroller: HTMLElement): () => void {
  let height = scroller.clientHeight
  let offset = scroller.scrollTop

  const scrolled = () => {
    if (scroller.clientHeight === height) offset = scroller.scrollTop
  }
  const resized = new ResizeObserver(() => {
    const change = Math.abs(scroller.clientHeight - height)
    height = scroller.clientHeight
    const moved = Math.abs(scroller.scrollTop - offset)
    // What moved farther was taken to another row in the same moment.
    if (moved > 0 && moved <= change + 1) scroller.scrollTop = offset
    offset = scroller.scrollTop
  })
  resized.observe(scroller)
  scroller.addEventListener('scroll', scrolled, { passive: true })
  return () => {
    resized.disconnect()
    scroller.removeEventListener('scroll', scrolled)
  }
}
