import type { ReactNode } from 'react'
import { reducedMotion } from '@/platform/display'
import { type Transition, transitionTime } from './transitions'

export interface PageOptions {
  /** What others ask for when they want to know which page is on top. */
  name?: string
  /** Stands in the address while the page is on top, so that a reload comes back to it. */
  location?: string
  transition?: Transition
  /** The page below stays visible, as under a dialog. */
  seeThrough?: boolean
  /** Two pages with the same key are the same page: it keeps its state when a location is opened anew. */
  key?: string
}

/** One living page. */
export class Route implements PageOptions {
  private static count = 0
  readonly id = ++Route.count
  readonly transition: Transition
  readonly seeThrough: boolean
  readonly key: string | undefined
  name: string | undefined
  location: string | undefined
  /** Each may refuse the back button by answering true. */
  readonly backGuards = new Set<() => boolean>()
  /** The navigator that this page shows, for a page that holds stacks of its own. */
  inner: (() => StackNavigator) | undefined

  constructor(
    readonly navigator: StackNavigator,
    public page: ReactNode,
    options: PageOptions,
    private readonly settle: (result: unknown) => void,
  ) {
    this.transition = options.transition ?? 'standard'
    this.seeThrough = options.seeThrough ?? false
    this.key = options.key
    this.name = options.name
    this.location = options.location
  }

  finish(result: unknown): void {
    this.settle(result)
  }

  refusesBack(): boolean {
    return [...this.backGuards].some((guard) => guard())
  }
}

/** A page as it is drawn; pages that are on their way out are still among them. */
export interface DrawnPage {
  readonly route: Route
  readonly page: ReactNode
  readonly phase: 'entering' | 'shown' | 'leaving'
  /** Wholly hidden by the pages above. */
  readonly covered: boolean
  /** The topmost one, the only one that takes part in input. */
  readonly top: boolean
}

interface Layer {
  route: Route
  phase: DrawnPage['phase']
}

export interface StackPage extends PageOptions {
  page: ReactNode
}

/**
 * A stack of living pages: a covered page keeps its state, its scroll position and its listeners.
 */
export class StackNavigator {
  private layers: Layer[] = []
  private drawn: readonly DrawnPage[] = []
  private readonly listeners = new Set<() => void>()

  get routes(): Route[] {
    return this.layers.filter((layer) => layer.phase !== 'leaving').map((layer) => layer.route)
  }

  get top(): Route | undefined {
    return this.layers.findLast((layer) => layer.phase !== 'leaving')?.route
  }

  get depth(): number {
    return this.routes.length
  }

  get canPop(): boolean {
    return this.depth > 1
  }

  /** The page that the user has in front, also inside a page with stacks of its own. */
  get topmost(): Route | undefined {
    const { top } = this
    return top?.inner?.().topmost ?? top
  }

  /** The pages for the view; the same array until something changes. */
  readonly pages = (): readonly DrawnPage[] => this.drawn

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Shows a page and answers what it was closed with; nothing when the user went back. */
  push<Result = unknown>(page: ReactNode, options: PageOptions = {}): Promise<Result | undefined> {
    return new Promise((settle) => {
      const route = new Route(this, page, options, settle as (result: unknown) => void)
      this.enter(route)
      this.changed()
    })
  }

  pop(result?: unknown): void {
    if (this.top && this.canPop) this.close(this.top, result)
  }

  /** Takes this very page away, wherever it stands by now. */
  close(route: Route, result?: unknown): void {
    const layer = this.layers.find((entry) => entry.route === route)
    if (!layer || layer.phase === 'leaving') return
    if (route === this.top) this.leave(layer)
    else this.remove(layer)
    route.finish(result)
    this.changed()
  }

  popToFirst(): void {
    for (const route of this.routes.slice(1).reverse()) this.close(route)
  }

  /**
   * Makes the stack consist of these pages. One whose key is there already lives on;
   * only the topmost change is animated.
   */
  setPages(pages: readonly StackPage[]): void {
    const before = this.layers.filter((layer) => layer.phase !== 'leaving')
    const known = new Map(before.map((layer) => [layer.route.key, layer]))
    const next = pages.map((entry) => this.keep(known, entry))
    const gone = before.filter((layer) => !next.includes(layer))
    const oldTop = before.at(-1)
    const newTop = next.at(-1)
    this.layers = next

    if (newTop && !before.includes(newTop) && before.length > 0) this.animate(newTop, 'entering')
    // A page that was on top of a living one slides away from it.
    if (oldTop && newTop && gone.includes(oldTop) && before.includes(newTop)) {
      this.layers = [...next, oldTop]
      this.animate(oldTop, 'leaving')
    }
    for (const layer of gone) layer.route.finish(undefined)
    this.changed()
  }

  private keep(known: Map<string | undefined, Layer>, entry: StackPage): Layer {
    const layer = entry.key === undefined ? undefined : known.get(entry.key)
    if (!layer) {
      return { route: new Route(this, entry.page, entry, () => {}), phase: 'shown' }
    }
    layer.route.page = entry.page
    layer.route.name = entry.name
    layer.route.location = entry.location
    return layer
  }

  private enter(route: Route): void {
    const layer: Layer = { route, phase: 'shown' }
    this.layers = [...this.layers, layer]
    this.animate(layer, 'entering')
  }

  private leave(layer: Layer): void {
    this.animate(layer, 'leaving')
  }

  private remove(layer: Layer): void {
    this.layers = this.layers.filter((entry) => entry !== layer)
  }

  /** Goes by the clock: animations stand still while the window is hidden. */
  private animate(layer: Layer, phase: 'entering' | 'leaving'): void {
    layer.phase = phase
    const time = reducedMotion()
      ? 0
      : transitionTime(layer.route.transition, phase === 'entering' ? 'enter' : 'leave')
    const end = () => {
      if (layer.phase !== phase) return
      if (phase === 'leaving') this.remove(layer)
      else layer.phase = 'shown'
    }
    if (time === 0) {
      end()
      return
    }
    setTimeout(() => {
      end()
      this.changed()
    }, time)
  }

  private changed(): void {
    this.drawn = this.draw()
    for (const listener of [...this.listeners]) listener()
  }

  private draw(): DrawnPage[] {
    const { top } = this
    const before = new Map(this.drawn.map((page) => [page.route, page]))
    let covered = false
    const pages: DrawnPage[] = []
    for (const { route, phase } of this.layers.toReversed()) {
      const next = { route, page: route.page, phase, covered, top: route === top }
      const old = before.get(route)
      // Unchanged pages stay the same object, so that their views are not drawn again.
      pages.unshift(old && sameDrawing(old, next) ? old : next)
      if (phase === 'shown' && !route.seeThrough) covered = true
    }
    return pages
  }
}

function sameDrawing(a: DrawnPage, b: DrawnPage): boolean {
  return a.page === b.page && a.phase === b.phase && a.covered === b.covered && a.top === b.top
}

/** Above all tabs: conversations, calls, dialogs and sheets stand here. */
export const rootNavigator = new StackNavigator()
