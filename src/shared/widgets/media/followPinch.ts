interface Point {
  readonly x: number
  readonly y: number
}

/** Where the fingers are: their middle, and how far they lie apart. */
interface Grip extends Point {
  readonly spread: number
}

const DOUBLE_TAP_MS = 300
const DOUBLE_TAP_SCALE = 3

/**
 * Lets two fingers enlarge the content of a view, one finger move it, and a double tap enlarge it or
 * put it back. The content fills the view.
 */
export function followPinch(view: HTMLElement, content: HTMLElement, maxScale: number): () => void {
  const fingers = new Map<number, Point>()
  let shown = { x: 0, y: 0, scale: 1 }
  let lastTap = Number.NEGATIVE_INFINITY

  /** Keeps the content under the fingers, and the view filled. */
  const show = (from: Grip, to: Grip) => {
    const scale = Math.min(maxScale, Math.max(1, (shown.scale * to.spread) / from.spread))
    const growth = scale / shown.scale
    const box = view.getBoundingClientRect()
    const place = (shift: number, before: number, after: number, start: number, length: number) => {
      const middle = start + length / 2
      const wanted = after - middle - (before - middle - shift) * growth
      const room = ((scale - 1) * length) / 2
      return Math.min(room, Math.max(-room, wanted))
    }
    shown = {
      scale,
      x: place(shown.x, from.x, to.x, box.left, box.width),
      y: place(shown.y, from.y, to.y, box.top, box.height),
    }
    content.style.transform = `translate(${shown.x}px, ${shown.y}px) scale(${scale})`
  }

  const press = (event: PointerEvent) => {
    view.setPointerCapture(event.pointerId)
    fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
  }
  const move = (event: PointerEvent) => {
    if (!fingers.has(event.pointerId)) return
    const before = gripOf(fingers)
    fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
    show(before, gripOf(fingers))
  }
  const release = (event: PointerEvent) => fingers.delete(event.pointerId)
  const tap = ({ clientX: x, clientY: y, timeStamp }: MouseEvent) => {
    const isDouble = timeStamp - lastTap < DOUBLE_TAP_MS
    lastTap = isDouble ? Number.NEGATIVE_INFINITY : timeStamp
    const spread = shown.scale > 1 ? 1 / maxScale : DOUBLE_TAP_SCALE
    if (isDouble) show({ x, y, spread: 1 }, { x, y, spread })
  }
  const turn = (event: WheelEvent) => {
    event.preventDefault()
    const at = { x: event.clientX, y: event.clientY }
    show({ ...at, spread: 1 }, { ...at, spread: 2 ** (-event.deltaY / 300) })
  }

  const listening = new AbortController()
  const { signal } = listening
  view.addEventListener('pointerdown', press, { signal })
  view.addEventListener('pointermove', move, { signal })
  view.addEventListener('pointerup', release, { signal })
  view.addEventListener('pointercancel', release, { signal })
  view.addEventListener('click', tap, { signal })
  view.addEventListener('wheel', turn, { passive: false, signal })
  return () => listening.abort()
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
