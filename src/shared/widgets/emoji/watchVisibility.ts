type Listener = (fraction: number) => void

const listeners = new WeakMap<Element, Listener>()
let observer: IntersectionObserver | undefined

/**
 * Tells how much of an element is on the screen: when it comes or goes, and when a tenth of it is
 * passed. One observer serves all, since a conversation shows hundreds of emoji.
 */
export function watchVisibility(element: Element, listener: Listener): () => void {
  observer ??= new IntersectionObserver(tell, { threshold: [0, 0.1] })
  listeners.set(element, listener)
  observer.observe(element)
  return () => {
    observer?.unobserve(element)
    listeners.delete(element)
  }
}

function tell(entries: IntersectionObserverEntry[]): void {
  for (const { target, isIntersecting, intersectionRatio } of entries) {
    listeners.get(target)?.(isIntersecting ? intersectionRatio : 0)
  }
}
