import { isOnButton } from '@/shared/utils/isOnButton'

interface Point {
  readonly x: number
  readonly y: number
}

/** Where the fingers are: their middle, and how far they lie apart. */
interface Grip extends Point {
  readonly spread: number
}

export interface PinchOptions {
  readonly maxScale: number
  /** Width by height of what is seen, where it does not fill the content. */
  readonly ratio?: number
  /** 1 is the size at the start. */
  readonly onScale?: (scale: number) => void
  /** A tap that no second one has followed; it tells when it was, as events do. */
  readonly onTap?: (timeStamp: number) => void
}

export interface Pinch {
  /** Enlarges what is in the middle of the view, or makes it smaller. */
  zoomBy(factor: number): void
  stop(): void
}

const DOUBLE_TAP_MS = 300
const DOUBLE_TAP_SCALE = 3
/** Pixels that a finger may move while it taps. */
const TREMOR = 10

/**
 * Lets two fingers enlarge the content of a view, one finger move it, and a double tap enlarge it or
 * put it back. The content fills the view; what is seen of it never leaves the view to one side.
 */
export function followPinch(
  view: HTMLElement,
  content: HTMLElement,
  options: () => PinchOptions,
): Pinch {
  const fingers = new Map<number, Point>()
  let shown = { x: 0, y: 0, scale: 1 }
  let pressedAt: Point = { x: 0, y: 0 }
  let hasMoved = false
  let waitingTap: ReturnType<typeof setTimeout> | undefined

  const put = (next: typeof shown) => {
    const { scale } = shown
    shown = next
    content.style.transform = `translate(${next.x}px, ${next.y}px) scale(${next.scale})`
    if (next.scale !== scale) options().onScale?.(next.scale)
  }
  /** Keeps the content under the fingers, and the view filled as far as it can be. */
  const show = (from: Grip, to: Grip) => {
    const { maxScale, ratio } = options()
    const scale = Math.min(maxScale, Math.max(1, (shown.scale * to.spread) / from.spread))
    const growth = scale / shown.scale
    const box = view.getBoundingClientRect()
    const seen = seenSize(box, ratio)
    const place = (shift: number, before: number, after: number, middle: number, room: number) => {
      const wanted = after - middle - (before - middle - shift) * growth
      return Math.min(room, Math.max(-room, wanted))
    }
    const roomX = Math.max(0, (seen.width * scale - box.width) / 2)
    const roomY = Math.max(0, (seen.height * scale - box.height) / 2)
    put({
      scale,
      x: place(shown.x, from.x, to.x, box.left + box.width / 2, roomX),
      y: place(shown.y, from.y, to.y, box.top + box.height / 2, roomY),
    })
  }

  const press = ({ pointerId, clientX: x, clientY: y }: PointerEvent) => {
    if (fingers.size === 0) {
      pressedAt = { x, y }
      hasMoved = false
    } else hasMoved = true
    fingers.set(pointerId, { x, y })
  }
  const move = ({ pointerId, clientX: x, clientY: y }: PointerEvent) => {
    if (!fingers.has(pointerId)) return
    const before = gripOf(fingers)
    fingers.set(pointerId, { x, y })
    show(before, gripOf(fingers))
    // A button inside that was captured from the start would never be clicked.
    if (Math.hypot(x - pressedAt.x, y - pressedAt.y) <= TREMOR) return
    hasMoved = true
    if (!view.hasPointerCapture(pointerId)) view.setPointerCapture(pointerId)
  }
  const release = (event: PointerEvent) => fingers.delete(event.pointerId)

  const tap = (event: MouseEvent) => {
    if (hasMoved || isOnButton(event)) return
    const { clientX: x, clientY: y, timeStamp } = event
    if (waitingTap === undefined) {
      waitingTap = setTimeout(() => {
        waitingTap = undefined
        options().onTap?.(timeStamp)
      }, DOUBLE_TAP_MS)
      return
    }
    clearTimeout(waitingTap)
    waitingTap = undefined
    const { maxScale, ratio } = options()
    const spread = shown.scale > 1 ? 1 / maxScale : fillingScale(view, ratio)
    show({ x, y, spread: 1 }, { x, y, spread })
  }
  const turn = (event: WheelEvent) => {
    event.preventDefault()
    const at = { x: event.clientX, y: event.clientY }
    show({ ...at, spread: 1 }, { ...at, spread: Math.exp(-event.deltaY / 200) })
  }

  const listening = new AbortController()
  const { signal } = listening
  view.addEventListener('pointerdown', press, { signal })
  view.addEventListener('pointermove', move, { signal })
  view.addEventListener('pointerup', release, { signal })
  view.addEventListener('pointercancel', release, { signal })
  view.addEventListener('click', tap, { signal })
  view.addEventListener('wheel', turn, { passive: false, signal })
  // The device was turned: every place means another one now.
  const resizing = new ResizeObserver(() => put({ x: 0, y: 0, scale: 1 }))
  resizing.observe(view)
  return {
    zoomBy(factor) {
      const { x, y, width, height } = view.getBoundingClientRect()
      const middle = { x: x + width / 2, y: y + height / 2 }
      show({ ...middle, spread: 1 }, { ...middle, spread: factor })
    },
    stop() {
      listening.abort()
      resizing.disconnect()
      clearTimeout(waitingTap)
    },
  }
}

/** How large something with these proportions is when it just fits. */
function seenSize({ width, height }: DOMRect, ratio = width / height) {
  return { width: Math.min(width, height * ratio), height: Math.min(height, width / ratio) }
}

function fillingScale(view: HTMLElement, ratio: number | undefined): number {
  const box = view.getBoundingClientRect()
  const seen = seenSize(box, ratio)
  return Math.max(DOUBLE_TAP_SCALE, box.width / seen.width, box.height / seen.height)
}

/** One finger alone neither enlarges nor shrinks anything. */
function gripOf(fingers: ReadonlyMap<number, Point>): Grip {
  const [first = { x: 0, y: 0 }, second] = fingers.values()
  if (!second) return { ...first, spread: 1 }
  return {
    x: (first.x + second.x) / 2,
    y: (first.y + second.y) / 2,
    spread: Math.max(1, Math.hypot(first.x - second.x, first.y - second.y)),
  }
}
