import type { Lifecycle, LifecycleState } from '@/platform/lifecycle'

/** A client that `enter` sends to the background and back. */
export function fakeLifecycle() {
  const listeners = new Set<(state: LifecycleState) => void>()
  const lifecycle: Lifecycle & { state: LifecycleState } = {
    state: 'resumed',
    listen(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
  const enter = (state: LifecycleState) => {
    lifecycle.state = state
    for (const listener of listeners) listener(state)
  }
  return { lifecycle, enter }
}
