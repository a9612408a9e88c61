import type { DOMAttributes, MouseEvent, PointerEvent } from 'react'

/** Where a finger or the mouse is, in the window. */
export interface PressPoint {
  readonly x: number
  readonly y: number
}

type Action = ((at: PressPoint) => void) | undefined

const LONG_PRESS_MS = 500
/** Pixels that a resting finger may move. */
const TREMOR = 10

interface Press extends PressPoint {
  readonly timer: ReturnType<typeof setTimeout>
  readonly isTouch: boolean
}

/** There is one finger that counts, so that the hundreds of things it may touch hold no state. */
let press: Press | undefined
let wasLong = false

/** Tells a long press and the secondary button of the mouse from taps and scrolling. */
export function pressHandlers(onLongPress: Action, onSecondary: Action): DOMAttributes<Element> {
  if (!onLongPress && !onSecondary) return {}
  return {
    onPointerDown: (event) => begin(event, onLongPress),
    onPointerMove: ({ clientX, clientY }) => {
      if (press && Math.hypot(clientX - press.x, clientY - press.y) > TREMOR) end()
    },
    onPointerUp: end,
    onPointerCancel: end,
    onPointerLeave: end,
    onClickCapture: (event) => {
      if (wasLong) event.stopPropagation()
      wasLong = false
    },
    onContextMenu: (event: MouseEvent) => {
      event.preventDefault()
      // The engine's own long press: ours comes by the clock.
      if (!press?.isTouch && !wasLong) onSecondary?.({ x: event.clientX, y: event.clientY })
    },
  }
}

function begin(event: PointerEvent, act: Action): void {
  const { clientX: x, clientY: y, button, pointerType, isPrimary } = event
  end()
  wasLong = false
  // A second finger makes it a pinch.
  if (button !== 0 || !isPrimary || !act) return
  const timer = setTimeout(() => {
    wasLong = true
    act({ x, y })
  }, LONG_PRESS_MS)
  press = { x, y, timer, isTouch: pointerType !== 'mouse' }
}

function end(): void {
  clearTimeout(press?.timer)
  press = undefined
}
