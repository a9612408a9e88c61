/** One waiting task at most: starting another one takes its place. */
export class Timer {
  private running: ReturnType<typeof setTimeout> | undefined

  get isRunning(): boolean {
    return this.running !== undefined
  }

  /** Runs the task once, after so many milliseconds. */
  start(pause: number, task: () => void): void {
    this.stop()
    this.running = setTimeout(() => {
      this.running = undefined
      task()
    }, pause)
  }

  stop(): void {
    clearTimeout(this.running)
    this.running = undefined
  }
}
