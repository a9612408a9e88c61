/** The window's address and its history; each entry carries how many steps back lead to the first. */
export interface Address {
  location(): string
  step(): number
  /** A link, a bookmark or somebody's typing led here. A reload comes back to an entry of the client. */
  isLinked(): boolean
  push(step: number, location: string): void
  replace(step: number, location: string): void
  travel(steps: number): void
  onTravelled(listener: (travel: Travel) => void): () => void
}

export interface Travel {
  readonly step: number
  /** The browser has moved the pages itself, as for a swipe. */
  readonly isAnimated: boolean
}

export const address: Address = {
  location: () => window.location.pathname + window.location.search,
  step: () => stepOf(window.history.state) ?? 0,
  isLinked: () => stepOf(window.history.state) === undefined,
  push: (step, location) => window.history.pushState({ step }, '', location),
  replace: (step, location) => window.history.replaceState({ step }, '', location),
  travel: (steps) => window.history.go(steps),
  onTravelled(listener) {
    const travelled = ({ state, hasUAVisualTransition = false }: PopStateEvent) =>
      listener({ step: stepOf(state) ?? 0, isAnimated: hasUAVisualTransition })
    window.addEventListener('popstate', travelled)
    return () => window.removeEventListener('popstate', travelled)
  },
}

function stepOf(state: unknown): number | undefined {
  const step = (state as { step?: unknown } | null)?.step
  return typeof step === 'number' ? step : undefined
}
