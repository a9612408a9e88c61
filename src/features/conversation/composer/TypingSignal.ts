import { Timer } from '@/core/utils/Timer'

/** Milliseconds after the last key at which the user no longer counts as typing. */
const IDLE_AFTER_MS = 8_000

/** Tells the others when the user begins to write and when they stop. */
export class TypingSignal {
  private readonly idle = new Timer()
  private isTyping = false

  constructor(private readonly send: (isTyping: boolean) => void) {}

  /** The text in the field has changed. */
  wrote(text: string): void {
    if (text === '') {
      this.stop()
      return
    }
    if (!this.isTyping) this.send(true)
    this.isTyping = true
    this.idle.start(IDLE_AFTER_MS, () => this.stop())
  }

  stop(): void {
    this.idle.stop()
    if (this.isTyping) this.send(false)
    this.isTyping = false
  }
}
