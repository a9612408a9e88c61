import { flushSync } from 'react-dom'

/**
 * Changes views in the next frame. What changes the height of a list between two frames can cost a list
 * that moves under a finger its place: it leaps by that height when the page is laid out too early.
 */
export function drawWithinFrame(change: () => void): () => void {
  const frame = requestAnimationFrame(() => flushSync(change))
  return () => cancelAnimationFrame(frame)
}
