import type { Any, Cell, Container } from './Container'
import { guarded } from './guarded'
import type { Provider } from './provider'
import type { Listen, Ref } from './Ref'

/** The reference that one value was made with; it ends together with it. */
export class CellRef implements Ref {
  mounted = true
  private readonly endings: (() => void)[] = []
  private readonly holds = new Set<object>()

  constructor(
    readonly container: Container,
    private readonly cell: Cell,
  ) {}

  read<State>(provider: Provider<State>): State {
    return this.container.read(provider)
  }

  notifier<Holder>(provider: Provider<unknown, Holder>): Holder {
    return this.container.notifier(provider)
  }

  watch(
    provider: Provider<Any, Any>,
    select: (state: Any) => Any = (state) => state,
    same: (a: Any, b: Any) => boolean = Object.is,
  ): Any {
    // Work that goes on after the value was replaced reads, but follows nothing any more.
    if (!this.mounted) return select(this.container.read(provider))
    return this.container.followFor(this.cell, provider, (built) => select(built.state()), same)
  }

  readonly listen: Listen = (...given: [Any, Any, Any?, Any?]) => {
    const stop = this.container.listen(...given)
    this.onDispose(stop)
    return stop
  }

  invalidate(provider: Provider<unknown>): void {
    this.container.invalidate(provider)
  }

  readonly invalidateSelf = (): void => {
    if (this.mounted) this.container.invalidate(this.cell.provider)
  }

  onDispose(callback: () => void): void {
    if (this.mounted) this.endings.push(callback)
    else callback()
  }

  get isHeld(): boolean {
    return this.holds.size > 0
  }

  keepAlive(): () => void {
    const hold = {}
    if (this.mounted) this.holds.add(hold)
    return () => {
      if (this.holds.delete(hold)) this.container.release(this.cell)
    }
  }

  end(): void {
    this.mounted = false
    this.holds.clear()
    for (const ending of this.endings.splice(0).reverse()) guarded(ending)
  }
}
