const NAME = 'brindo'

/** A page that is loaded anew lets go of the lock some milliseconds late. */
const PATIENCE_MS = 500

/**
 * The client runs in one window of a browser at a time: two would spend the same token and make two
 * encryption keys. Without locks, as on a plain `http` address in the house network, it just runs.
 */
export class SoleWindow {
  private isHeld = false

  /** @param lost another window has taken over: nothing may run here any more */
  constructor(private readonly lost: () => void) {}

  /** False while another window runs the client. */
  take(): Promise<boolean> {
    return this.request({ signal: AbortSignal.timeout(PATIENCE_MS) })
  }

  /** Makes the other window stop. */
  takeOver(): Promise<boolean> {
    return this.request({ steal: true })
  }

  private request(options: LockOptions): Promise<boolean> {
    // Types say it is always there; engines differ.
    const locks = navigator.locks as LockManager | undefined
    if (!locks) return Promise.resolve(true)
    return new Promise((resolve) => {
      const holding = locks.request(NAME, options, () => {
        this.isHeld = true
        resolve(true)
        return new Promise<never>(() => {})
      })
      // Ends only when the wait was too long, or when another window has stolen the lock.
      holding.catch(() => {
        if (this.isHeld) this.lost()
        else resolve(false)
      })
    })
  }
}
