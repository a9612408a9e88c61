/** The window's address and its history; each entry carries how many steps back lead to the first. */
export interface Address {
  location(): string
  step(): number
  push(step: number, location: string): void
  replace(step: number, location: string): void
  travel(steps: number): void
  onTravelled(listener: (step: number) => void): () => void
}

export const address: Address = {
  location: () => window.location.pathname + window.location.search,
  step: () => stepOf(window.history.state),
  push: (step, location) => window.history.pushState({ step }, '', location),
  replace: (step, location) => window.history.replaceState({ step }, '', location),
  travel: (steps) => window.history.go(steps),
  onTravelled(listener) {
    const travelled = (event: PopStateEvent) => listener(stepOf(event.state))
    window.addEventListener('popstate', travelled)
    return () => window.removeEventListener('popstate', travelled)
  },
}

function stepOf(state: unknown): number {
  const step = (state as { step?: unknown } | null)?.step
  return typeof step === 'number' ? step : 0
}
