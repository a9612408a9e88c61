import type { NativeChannel } from '@/platform/nativeChannel'

type Args = Readonly<Record<string, unknown>>

/** The native side of a channel, as a test wants it. */
export class FakeChannel implements NativeChannel {
  readonly calls: { method: string; args: Args }[] = []
  private readonly listeners = new Map<string, (payload: unknown) => unknown>()

  /** What each method answers; a function may also fail. */
  constructor(readonly answers: Record<string, unknown> = {}) {}

  async invoke(method: string, args: Args = {}): Promise<unknown> {
    this.calls.push({ method, args })
    const answer = this.answers[method]
    return typeof answer === 'function' ? answer(args) : answer
  }

  listen(event: string, listener: (payload: unknown) => unknown): () => void {
    this.listeners.set(event, listener)
    return () => this.listeners.delete(event)
  }

  async tell(event: string, payload?: unknown): Promise<void> {
    await this.listeners.get(event)?.(payload)
  }

  /** With what this method was called. */
  asked(method: string): Args[] {
    return this.calls.filter((call) => call.method === method).map(({ args }) => args)
  }
}
