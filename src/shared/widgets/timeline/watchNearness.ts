import { drawWithinFrame } from './drawWithinFrame'

/** Pixels above and below the view in which rows are kept. */
const MARGIN = 800

type Listener = (seen: IntersectionObserverEntry) => void

interface Watcher {
  readonly observer: IntersectionObserver
  readonly listeners: Map<Element, Listener>
}

const watchers = new WeakMap<Element, Watcher>()

/** Tells when an element comes near the scroller's view or leaves it. */
export function watchNearness(scroller: Element, element: Element, listener: Listener): () => void {
  let watcher = watchers.get(scroller)
  if (!watcher) {
    watcher = createWatcher(scroller)
    watchers.set(scroller, watcher)
  }
  const { observer, listeners } = watcher
  listeners.set(element, listener)
  observer.observe(element)
  return () => {
    listeners.delete(element)
    observer.unobserve(element)
  }
}

function createWatcher(scroller: Element): Watcher {
  const listeners: Watcher['listeners'] = new Map()
  const observer = new IntersectionObserver(
    (entries) => {
      // On a covered page nothing has a place; it comes back as it was.
      if (!scroller.checkVisibility()) return
      drawWithinFrame(() => {
        for (const entry of entries) listeners.get(entry.target)?.(entry)
      })
    },
    { root: scroller, rootMargin: `${MARGIN}px 0px` },
  )
  return { observer, listeners }
}
