import { Timer } from '@/core/utils/Timer'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { isRefused } from '@/domain/chatService/isRefused'

/** Messages that arrive together are reported together; milliseconds. */
const PAUSE_MS = 300
const RETRY_MS = 5_000

/** Tells the server how far the user has read, until it knows. */
export class ReadReports {
  private read = 0
  private reported = 0
  private isOver = false
  private readonly timer = new Timer()

  constructor(private readonly report: (seq: number) => Promise<ApiResponse<unknown>>) {}

  add(seq: number): void {
    this.read = Math.max(this.read, seq)
    if (this.read > this.reported && !this.timer.isRunning) this.sendIn(PAUSE_MS)
  }

  /** The user leaves: nothing waits any longer. */
  async flush(): Promise<void> {
    this.timer.stop()
    const seq = this.read
    if (seq <= this.reported) return
    const reply = await this.report(seq)
    if (reply.code === 0 || isRefused(reply)) this.reported = Math.max(this.reported, seq)
    else if (!this.isOver) this.sendIn(RETRY_MS)
  }

  dispose(): void {
    this.isOver = true
    void this.flush()
  }

  private sendIn(pause: number): void {
    this.timer.start(pause, () => void this.flush())
  }
}
