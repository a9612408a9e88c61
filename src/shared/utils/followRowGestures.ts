/** How far a finger may stray before it is no tap any more, in pixels. */
const SLOP = 8
const LONG_PRESS_MS = 500

/** The width of the four buttons under a row, and how far the row has to be slid to lay them open. */
export const OPEN_OFFSET = 280
const OPEN_BEYOND = 140

export interface RowGestures {
  /** Whether this row may be slid now. */
  readonly maySlide: () => boolean
  readonly onSlideStart: () => void
  readonly onSlideEnd: (isOpen: boolean) => void
  /** Also called for the secondary mouse button and the keyboard's menu key. */
  readonly onLongPress: () => void
}

/** One press of a finger or button, until it is let go. */
interface Press {
  readonly pointerId: number
  readonly x: number
  readonly y: number
  lastX: number
  isSliding: boolean
}

/**
 * Tells slide, long press and tap apart: whatever one press turns out to be, it is nothing else as well.
 * The row moves through `--slide`, so that nothing is drawn by React under a moving finger.
 */
export function followRowGestures(row: HTMLElement, gestures: RowGestures): () => void {
  let press: Press | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  /** The press was more than a tap, so the click that may follow is none. */
  let isSpent = false

  const longPress = () => {
    clearTimeout(timer)
    isSpent = press !== undefined
    press = undefined
    gestures.onLongPress()
  }

  const begin = (event: PointerEvent) => {
    if (!event.isPrimary || event.button !== 0) return
    const { pointerId, clientX: x, clientY: y } = event
    isSpent = false
    press = { pointerId, x, y, lastX: x, isSliding: false }
    timer = setTimeout(longPress, LONG_PRESS_MS)
  }

  const slide = (held: Press, x: number) => {
    const offset = offsetOf(row) + held.lastX - x
    held.lastX = x
    slideTo(row, Math.min(OPEN_OFFSET, Math.max(0, offset)))
  }

  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (press?.pointerId !== pointerId) return
    if (press.isSliding) return slide(press, clientX)
    const across = Math.abs(clientX - press.x)
    const along = Math.abs(clientY - press.y)
    if (Math.max(across, along) < SLOP) return
    clearTimeout(timer)
    const isClosing = clientX > press.x
    if (across <= along || !gestures.maySlide() || (isClosing && offsetOf(row) === 0)) {
      press = undefined
      return
    }
    isSpent = true
    press.isSliding = true
    press.lastX = press.x + (isClosing ? SLOP : -SLOP)
    row.setPointerCapture(pointerId)
    row.dataset.held = ''
    gestures.onSlideStart()
    // A quick finger has come far before it is first heard of.
    slide(press, clientX)
  }

  const end = ({ type, pointerId, isPrimary, clientY }: PointerEvent) => {
    if (!isPrimary) return
    clearTimeout(timer)
    // The mouse has clicked by then.
    setTimeout(() => {
      isSpent = false
    })
    if (press?.pointerId !== pointerId) return
    const { isSliding } = press
    press = undefined
    if (isSliding) {
      delete row.dataset.held
      gestures.onSlideEnd(offsetOf(row) > OPEN_BEYOND)
    } else if (type === 'pointerup' && !isLevelWith(row, clientY)) {
      // A new message has moved the rows: the click would go to the one that lies here now.
      row.click()
      isSpent = true
    }
  }

  /** Or the engine takes a quick slide for a throw, and swallows the next tap as its end. */
  const drag = (event: TouchEvent) => {
    if (press?.isSliding && event.cancelable) event.preventDefault()
  }

  /** A finger clicks later, and then on what a long press has opened under it. */
  const lift = (event: TouchEvent) => {
    if (isSpent && event.cancelable) event.preventDefault()
  }

  const click = (event: MouseEvent) => {
    if (isSpent) event.stopPropagation()
  }

  /** Comes with the secondary button and the menu key, and on some phones with a long press. */
  const menu = (event: MouseEvent) => {
    event.preventDefault()
    if (!isSpent) longPress()
  }

  const listening = new AbortController()
  const { signal } = listening
  row.addEventListener('pointerdown', begin, { signal })
  // When a new message moves the rows, the finger comes to belong to the one that lies under it then.
  const page = row.ownerDocument
  page.addEventListener('pointermove', move, { signal })
  page.addEventListener('pointerup', end, { signal })
  page.addEventListener('pointercancel', end, { signal })
  row.addEventListener('touchmove', drag, { signal, passive: false })
  row.addEventListener('touchend', lift, { signal, passive: false })
  row.addEventListener('click', click, { signal, capture: true })
  row.addEventListener('contextmenu', menu, { signal })
  return () => {
    clearTimeout(timer)
    listening.abort()
  }
}

export function slideTo(row: HTMLElement, offset: number): void {
  row.style.setProperty('--slide', `${offset}px`)
}

const offsetOf = (row: HTMLElement) => Number.parseFloat(row.style.getPropertyValue('--slide')) || 0

function isLevelWith(row: HTMLElement, y: number): boolean {
  const { top, bottom } = row.getBoundingClientRect()
  return top <= y && y <= bottom
}
