/** How far the sign comes down, in pixels, before letting go loads anew. */
const TRIGGER = 56
const LOWEST = 88

/**
 * Lets a finger pull the sign out of the top of a scrolling box. It moves through the custom
 * property `--pull`, so that nothing is drawn by React while the finger moves.
 */
export function followPull(
  box: HTMLElement,
  sign: HTMLElement,
  refresh: () => Promise<unknown>,
): () => void {
  let from: number | undefined
  let pulled = 0
  let busy = false

  const show = (distance: number, state: 'held' | 'busy' | 'idle') => {
    pulled = distance
    sign.style.setProperty('--pull', `${distance}px`)
    sign.dataset.state = state
  }

  const begin = ({ touches }: TouchEvent) => {
    const isFree = !busy && touches.length === 1 && box.scrollTop <= 0
    from = isFree ? touches[0]?.clientY : undefined
  }

  const move = (event: TouchEvent) => {
    if (from === undefined) return
    const distance = (event.touches[0]?.clientY ?? from) - from
    if (distance <= 0 && pulled === 0) {
      // This finger scrolls.
      from = undefined
      return
    }
    event.preventDefault()
    show(Math.min(LOWEST, Math.max(0, distance) * 0.5), 'held')
  }

  const end = async () => {
    if (from === undefined) return
    from = undefined
    if (pulled >= TRIGGER) {
      busy = true
      show(TRIGGER, 'busy')
      await refresh().catch((error) => console.debug('[PullToRefresh]', error))
      busy = false
    }
    show(0, 'idle')
  }

  const listening = new AbortController()
  const { signal } = listening
  box.addEventListener('touchstart', begin, { passive: true, signal })
  box.addEventListener('touchmove', move, { passive: false, signal })
  box.addEventListener('touchend', () => void end(), { signal })
  box.addEventListener('touchcancel', () => void end(), { signal })
  return () => listening.abort()
}
