interface DragOptions {
  /** What is touched, when not the whole view. */
  readonly grip?: HTMLElement
  /** What bears the place, when others stand there, too. */
  readonly holder?: HTMLElement
  readonly dropped?: () => void
}

/** Pixels. Less is a tap. */
const DRAG_BEGINS = 6
const KEY_STEP = 24

const steps: Readonly<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-KEY_STEP, 0],
  ArrowRight: [KEY_STEP, 0],
  ArrowUp: [0, -KEY_STEP],
  ArrowDown: [0, KEY_STEP],
}

interface Start {
  readonly id: number
  readonly x: number
  readonly y: number
  readonly left: number
  readonly top: number
}

/**
 * Moves a floating view with a finger or the arrow keys. Its style makes `left` and `top` of `--x` and
 * `--y` and sets the bounds, so that they also hold when the window changes.
 */
export function followDrag(view: HTMLElement, options: DragOptions = {}): () => void {
  const { grip = view, holder = view, dropped } = options
  let start: Start | undefined
  let isDragged = false

  const put = (left: number, top: number) => {
    holder.style.setProperty('--x', `${left}px`)
    holder.style.setProperty('--y', `${top}px`)
  }
  const press = ({ pointerId: id, isPrimary, button, clientX: x, clientY: y }: PointerEvent) => {
    if (!isPrimary || button !== 0) return
    isDragged = false
    start = { id, x, y, left: view.offsetLeft, top: view.offsetTop }
  }
  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (start?.id !== pointerId) return
    const [x, y] = [clientX - start.x, clientY - start.y]
    if (!isDragged) {
      if (Math.hypot(x, y) < DRAG_BEGINS) return
      isDragged = true
      grip.setPointerCapture(pointerId)
    }
    put(start.left + x, start.top + y)
  }
  const release = ({ pointerId }: PointerEvent) => {
    if (start?.id !== pointerId) return
    start = undefined
    if (isDragged) dropped?.()
  }
  const click = (event: Event) => {
    if (isDragged) event.stopImmediatePropagation()
    isDragged = false
  }
  const key = (event: KeyboardEvent) => {
    const step = steps[event.key]
    if (!step) return
    event.preventDefault()
    put(view.offsetLeft + step[0], view.offsetTop + step[1])
  }

  const listening = new AbortController()
  const { signal } = listening
  grip.addEventListener('pointerdown', press, { signal })
  grip.addEventListener('pointermove', move, { signal })
  grip.addEventListener('pointerup', release, { signal })
  grip.addEventListener('pointercancel', release, { signal })
  grip.addEventListener('click', click, { signal, capture: true })
  grip.addEventListener('keydown', key, { signal })
  return () => listening.abort()
}
