import { onNextTouch } from './onNextTouch'

let touched: HTMLVideoElement | undefined

function prepare(): void {
  touched = document.createElement('video')
  touched.load()
}

if (globalThis.document) onNextTouch(prepare)

/**
 * An element for a video that begins by itself once it has come. iPhones allow that only where a touch
 * has used the element, so the last touch has left one here.
 */
export function videoElement(): HTMLVideoElement {
  if (!touched) return document.createElement('video')
  const element = touched
  touched = undefined
  onNextTouch(prepare)
  return element
}
