import type { AnimationItem } from 'lottie-web'

/** The screen is falling behind when its frames come later than this. */
const LATE_MS = 40

/** The drawings have 30 frames a second. All move at the same moment, so that the page is painted once. */
const PACE_MS = 30

interface Running {
  readonly animation: AnimationItem
  /** When its first frame was due. */
  readonly start: number
}

/** Whoever waits longest for its next frame comes first. */
const running = new Set<Running>()
let isTicking = false
let lastTick = 0
let lastMove = 0
let restEnd = 0
/** How many animations may move in one frame of the screen. */
let share = 20

/**
 * Lets an animation run until the returned function is called. Where the device cannot keep up with
 * all that are on the screen, each moves in larger steps, and taps are still answered at once.
 */
export function run(animation: AnimationItem): () => void {
  const elapsed = (animation.currentFrame / animation.frameRate) * 1000
  const entry = { animation, start: performance.now() - elapsed }
  running.add(entry)
  if (!isTicking) requestAnimationFrame(tick)
  isTicking = true
  return () => running.delete(entry)
}

/** Nothing moves for so long: for when the device has better things to do, such as scrolling. */
export function restAnimations(milliseconds: number): void {
  restEnd = performance.now() + milliseconds
}

function tick(now: number): void {
  share = now - lastTick > LATE_MS ? Math.max(2, share * 0.7) : share + 0.5
  lastTick = now
  if (now > restEnd && now - lastMove > PACE_MS) {
    lastMove = now
    moveAll(now)
  }
  isTicking = running.size > 0
  if (isTicking) requestAnimationFrame(tick)
}

function moveAll(now: number): void {
  let moved = 0
  for (const entry of [...running]) {
    if (moved >= share) break
    if (!move(entry, now)) continue
    moved++
    running.delete(entry)
    running.add(entry)
  }
}

/** Answers whether there was anything to draw. */
function move({ animation, start }: Running, now: number): boolean {
  const seconds = Math.max(0, now - start) / 1000
  const frame = Math.floor(seconds * animation.frameRate) % animation.totalFrames
  if (frame === animation.currentFrame) return false
  animation.goToAndStop(frame, true)
  return true
}
