import { type Route, rootNavigator, type StackNavigator } from './StackNavigator'

type Listener = (top: Route | undefined, previous: Route | undefined) => void

/** Tells which page is in front of the user, through all stacks. */
class TopmostPage {
  private last: Route | undefined
  private readonly listeners = new Set<Listener>()

  constructor() {
    this.follow(rootNavigator)
  }

  /** Every stack has to be known here once. */
  follow(navigator: StackNavigator): () => void {
    return navigator.subscribe(this.update)
  }

  readonly current = (): Route | undefined => rootNavigator.topmost

  readonly subscribe = (listener: Listener): (() => void) => {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Also called when another stack is shown. */
  readonly update = (): void => {
    const previous = this.last
    const top = this.current()
    if (top === previous) return
    this.last = top
    for (const listener of [...this.listeners]) listener(top, previous)
  }
}

export const topmostPage = new TopmostPage()
