import { isNative } from './shell'

/** Only `resumed` counts as the foreground. */
export type LifecycleState = 'resumed' | 'paused'

export interface Lifecycle {
  readonly state: LifecycleState
  /** Called on changes only. */
  listen(listener: (state: LifecycleState) => void): () => void
}

class AppLifecycle implements Lifecycle {
  state: LifecycleState = 'resumed'
  private readonly listeners = new Set<(state: LifecycleState) => void>()

  constructor() {
    if (isNative()) void this.followShell()
    else this.followPage()
  }

  listen(listener: (state: LifecycleState) => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  private followPage(): void {
    const page = globalThis.document
    if (!page) return
    const changed = () => this.enter(page.visibilityState === 'visible' ? 'resumed' : 'paused')
    changed()
    page.addEventListener('visibilitychange', changed)
  }

  private async followShell(): Promise<void> {
    const { App } = await import('@capacitor/app')
    await App.addListener('appStateChange', ({ isActive }) =>
      this.enter(isActive ? 'resumed' : 'paused'),
    )
  }

  private enter(state: LifecycleState): void {
    if (state === this.state) return
    this.state = state
    for (const listener of [...this.listeners]) listener(state)
  }
}

export const lifecycle: Lifecycle = new AppLifecycle()
