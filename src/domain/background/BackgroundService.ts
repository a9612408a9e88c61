import { type NativeChannel, nativeChannel } from '@/platform/nativeChannel'

/** The native reminder that keeps the client reachable while it is in the background. */
export class BackgroundService {
  static readonly instance = new BackgroundService(nativeChannel('com.muv/background_reminder'))

  private readonly listeners = new Set<() => void>()

  constructor(private readonly channel: NativeChannel) {}

  initialize(): void {
    this.channel.listen('changed', () => {
      for (const listener of [...this.listeners]) listener()
    })
  }

  /** Called when something changed on the native side. */
  listen(listener: () => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** For whom the native side watches; undefined when nobody is signed in. */
  async setAccount(uuid: string | undefined): Promise<void> {
    try {
      await this.channel.invoke('account', { uuid })
    } catch (error) {
      console.debug('[Background] Account not told:', error)
    }
  }
}
