import { cdp } from 'vitest/browser'

interface Point {
  readonly x: number
  readonly y: number
}

/** Real touches of one or several fingers, with all that the engine makes of them. */
export const finger = {
  press: (...at: Point[]) => send('touchStart', at),
  move: (...to: Point[]) => send('touchMove', to),
  lift: () => send('touchEnd', []),
}

export function middleOf(element: Element): Point {
  const { x, y, width, height } = element.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

/** The page under test lies in a frame, perhaps made smaller, of the window that gets the touches. */
async function send(
  type: 'touchStart' | 'touchMove' | 'touchEnd',
  points: readonly Point[],
): Promise<void> {
  const frame = window.frameElement?.getBoundingClientRect() ?? new DOMRect()
  const scale = frame.width / window.innerWidth || 1
  const touchPoints = points.map(({ x, y }) => ({
    x: frame.x + x * scale,
    y: frame.y + y * scale,
  }))
  await cdp().send('Input.dispatchTouchEvent', { type, touchPoints })
}
