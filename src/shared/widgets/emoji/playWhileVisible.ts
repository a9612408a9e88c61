import type { AnimationItem } from 'lottie-web'
import { reducedMotion } from '@/platform/display'
import { run } from './animationClock'
import { drawAnimation, showStill } from './drawAnimation'
import { watchVisibility } from './watchVisibility'

const MIN_VISIBLE_FRACTION = 0.1

/** Draws the animation when the element first comes into view; it runs while a tenth of it is there. */
export function playWhileVisible(element: Element, asset: string): () => void {
  const end = new AbortController()
  let animation: AnimationItem | undefined
  let isDrawn = false
  let isVisible = false
  let stop: (() => void) | undefined

  const update = () => {
    stop?.()
    stop = animation && isVisible && !reducedMotion() ? run(animation) : undefined
  }
  const draw = async () => {
    animation = await drawAnimation(element, asset, end.signal)
    if (animation && reducedMotion()) showStill(animation)
    update()
  }
  const stopWatching = watchVisibility(element, (fraction) => {
    isVisible = fraction >= MIN_VISIBLE_FRACTION
    update()
    if (fraction === 0 || isDrawn) return
    isDrawn = true
    draw().catch((error) => console.debug('[Emoji]', asset, error))
  })
  return () => {
    end.abort()
    stopWatching()
    stop?.()
    animation?.destroy()
  }
}
