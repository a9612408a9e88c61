const keys = ['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown', 'Home', 'End']

/**
 * Makes a grid of buttons one stop for the tab key; the arrows lead through it. Given to the grid as
 * its `ref`.
 */
export function followArrowKeys(grid: HTMLElement | null): (() => void) | undefined {
  if (!grid) return undefined
  const buttons = () => [...grid.querySelectorAll('button')]
  /** The one button that the tab key reaches, and its place. */
  let stop: HTMLButtonElement | undefined
  let place = 0

  const stopAt = (button: HTMLButtonElement | undefined) => {
    stop = button
    for (const other of buttons()) other.tabIndex = other === stop ? 0 : -1
    place = Math.max(0, buttons().indexOf(stop!))
  }
  const update = () => {
    const hadFocus = stop?.isConnected === false && document.activeElement === document.body
    stopAt(stop?.isConnected ? stop : (buttons()[place] ?? buttons().at(-1)))
    // What was removed by a key leaves the focus to its neighbour.
    if (hadFocus) stop?.focus()
  }
  const move = (event: KeyboardEvent) => {
    const next = keys.includes(event.key) && targetOf(event, buttons())
    if (!next) return
    event.preventDefault()
    next.focus()
  }
  const focused = ({ target }: FocusEvent) => {
    if (target instanceof HTMLButtonElement) stopAt(target)
  }

  const changes = new MutationObserver(update)
  const listening = new AbortController()
  const { signal } = listening
  update()
  changes.observe(grid, { childList: true })
  grid.addEventListener('keydown', move, { signal })
  grid.addEventListener('focusin', focused, { signal })
  return () => {
    changes.disconnect()
    listening.abort()
  }
}

function targetOf({ key, target }: KeyboardEvent, buttons: readonly HTMLButtonElement[]) {
  const index = buttons.indexOf(target as HTMLButtonElement)
  const top = buttons[0]?.offsetTop
  const columns = buttons.filter(({ offsetTop }) => offsetTop === top).length
  const steps: Record<string, number> = {
    ArrowLeft: -1,
    ArrowRight: 1,
    ArrowUp: -columns,
    ArrowDown: columns,
    Home: -index,
    End: buttons.length - 1 - index,
  }
  return buttons[index + (steps[key] ?? 0)]
}
