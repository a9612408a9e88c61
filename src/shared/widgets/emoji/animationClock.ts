import type { Loop, Place } from './Loop'

/** After so long comes every second frame of the screen: the drawings have 30 frames a second. */
const PAUSE_MS = 20

/** The screen is falling behind when its frames come later than this. */
const LATE_MS = 60

interface Running {
  readonly loop: Loop
  readonly place: Place
  frame: number
}

/** Whoever waits longest for its next frame comes first. */
const running = new Set<Running>()
let isTicking = false
let lastTick = 0
let restEnd = 0
/** How many animations may move in one frame of the screen. */
let share = 20

/**
 * Shows a loop there until the signal ends. All loops move at the same moment, so that the page is
 * painted once. Where the device cannot keep up with all that are on the screen, each moves in larger
 * steps, and taps are still answered at once.
 */
export function run(loop: Loop, place: Place, signal: AbortSignal): void {
  const entry = { loop, place, frame: -1 }
  move(entry, performance.now())
  running.add(entry)
  signal.addEventListener('abort', () => running.delete(entry))
  if (!isTicking) requestAnimationFrame(tick)
  isTicking = true
}

/** Nothing moves for so long: for when the device has better things to do, such as scrolling. */
export function restAnimations(milliseconds: number): void {
  restEnd = performance.now() + milliseconds
}

function tick(now: number): void {
  share = now - lastTick > LATE_MS ? Math.max(2, share * 0.7) : share + 0.5
  lastTick = now
  if (now > restEnd) moveAll(now)
  isTicking = running.size > 0
  if (isTicking) setTimeout(() => requestAnimationFrame(tick), PAUSE_MS)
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
function move(entry: Running, now: number): boolean {
  const { loop, place } = entry
  const frame = loop.frameAt(now)
  if (frame === entry.frame) return false
  entry.frame = frame
  loop.show(frame, place)
  return true
}
