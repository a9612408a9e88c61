/**
 * Asked after every wait: is the result of this work still wanted?
 *
 * ```ts
 * const guard = this.loads.newest()
 * const reply = await api.get(path`/chat/${id}`, { signal: guard.signal })
 * if (guard.stale) return
 * ```
 */
export class Guard {
  private readonly abort = new AbortController()

  constructor(private readonly wanted: () => boolean = () => true) {}

  /** True when the page was closed, another account signed in or newer work of its kind began. */
  get stale(): boolean {
    return this.abort.signal.aborted || !this.wanted()
  }

  /** Ends the request when the work is cancelled. */
  get signal(): AbortSignal {
    return this.abort.signal
  }

  cancel(): void {
    this.abort.abort()
  }
}

/** Gives the guards for one kind of work. */
export class Guards {
  private readonly running = new Set<WeakRef<Guard>>()

  /** @param wanted holds for all work of this kind, for example `() => this.mounted` */
  constructor(private readonly wanted: () => boolean = () => true) {}

  /** For work whose latest run alone counts: all earlier runs become stale. */
  newest(): Guard {
    this.cancelAll()
    return this.next()
  }

  /** For work that may run side by side. */
  next(): Guard {
    const guard = new Guard(this.wanted)
    this.running.add(new WeakRef(guard))
    return guard
  }

  cancelAll(): void {
    for (const entry of this.running) entry.deref()?.cancel()
    this.running.clear()
  }
}
