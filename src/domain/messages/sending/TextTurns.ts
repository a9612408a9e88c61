import { delay } from '@/core/utils/delay'

/** The longest that a text waits for the one before it. */
const PATIENCE_MS = 3_000

/** Texts arrive in the order in which they were written, also when one takes longer to encrypt. */
export class TextTurns {
  private last: Promise<unknown> | undefined

  async run<T>(send: () => Promise<T>): Promise<T> {
    const before = this.last && Promise.allSettled([this.last])
    const sent = before ? Promise.race([before, delay(PATIENCE_MS)]).then(send) : send()
    this.last = sent
    try {
      return await sent
    } finally {
      if (this.last === sent) this.last = undefined
    }
  }
}
