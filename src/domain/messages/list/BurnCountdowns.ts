const SECOND_MS = 1_000

/** Counts the seconds of burning messages, by the clock: the ticks of a hidden page come late. */
export class BurnCountdowns {
  private readonly running = new Map<string, ReturnType<typeof setInterval>>()

  has(id: string): boolean {
    return this.running.has(id)
  }

  /** @param tick gets the seconds that are left, and answers whether the countdown goes on */
  start(id: string, seconds: number, tick: (left: number) => boolean): void {
    this.stop(id)
    const endsAt = Date.now() + seconds * SECOND_MS
    const count = () => {
      const left = Math.round((endsAt - Date.now()) / SECOND_MS)
      if (!tick(Math.max(0, left))) this.stop(id)
    }
    this.running.set(id, setInterval(count, SECOND_MS))
  }

  dispose(): void {
    for (const id of [...this.running.keys()]) this.stop(id)
  }

  private stop(id: string): void {
    clearInterval(this.running.get(id))
    this.running.delete(id)
  }
}
