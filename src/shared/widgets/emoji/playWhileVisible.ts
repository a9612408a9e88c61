import { reducedMotion } from '@/platform/display'
import { run } from './animationClock'
import { openLoop } from './openLoop'
import { watchVisibility } from './watchVisibility'

const MIN_VISIBLE_FRACTION = 0.1

/** In pixels of the screen. More nobody sees of something that moves, and all its frames are kept. */
const MOST_PIXELS = 200

/**
 * Shows an animation in the element, as large as there is room; it runs while a tenth of it is there.
 *
 * @param size in CSS pixels
 */
export function playWhileVisible(element: Element, asset: string, size: number): () => void {
  const canvas = document.createElement('canvas')
  canvas.width = Math.min(Math.round(size * devicePixelRatio), MOST_PIXELS)
  canvas.height = canvas.width
  let playing: AbortController | undefined

  const stopWatching = watchVisibility(element, (fraction) => {
    const isVisible = fraction >= MIN_VISIBLE_FRACTION
    if (isVisible === (playing !== undefined)) return
    playing?.abort()
    playing = isVisible ? new AbortController() : undefined
    if (playing) void play(element, canvas, asset, playing.signal)
  })
  return () => {
    stopWatching()
    playing?.abort()
    // Another emoji may take its place.
    canvas.remove()
  }
}

async function play(
  element: Element,
  canvas: HTMLCanvasElement,
  asset: string,
  signal: AbortSignal,
): Promise<void> {
  const place = canvas.getContext('2d')
  if (!place) return
  try {
    const loop = await openLoop(asset, canvas.width, signal)
    if (signal.aborted) return
    if (reducedMotion()) loop.showStill(place)
    else run(loop, place, signal)
    element.append(canvas)
  } catch (error) {
    console.debug('[Emoji]', asset, error)
  }
}
