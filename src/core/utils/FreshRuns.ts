/**
 * For work that reads what others change. Whoever asks while it runs gets the next run, together
 * with all who ask until then: what the running one has read may be out of date already.
 */
export class FreshRuns<T> {
  private running: Promise<T> | undefined
  private next: Promise<T> | undefined

  constructor(private readonly work: () => Promise<T>) {}

  get isRunning(): boolean {
    return this.running !== undefined
  }

  run(): Promise<T> {
    if (this.next) return this.next
    if (!this.running) return this.start()
    const again = () => this.start()
    this.next = this.running.then(again, again)
    return this.next
  }

  private start(): Promise<T> {
    this.next = undefined
    const run = this.work().finally(() => {
      if (this.running === run) this.running = undefined
    })
    this.running = run
    return run
  }
}
