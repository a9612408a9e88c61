import { delay } from '@/core/utils/delay'
import { type Connectivity, connectivity } from '@/platform/connectivity'
import { type Preferences, preferences } from '@/platform/preferences'
import { OfflineMessage } from './OfflineMessage'

/** `postponed`: the session has ended, so the attempt does not count. */
export type OfflineMessageSendResult = 'success' | 'retry' | 'permanentFailure' | 'postponed'

type Change = (queue: readonly OfflineMessage[]) => readonly OfflineMessage[]

const KEY = 'offline_message_queue'
const MAX_TRIES = 3
const PAUSE_MS = 2_000

/**
 * Messages that could not be sent, in the order in which they were written. They survive restarts
 * and go out when the device is online and their author is signed in.
 */
export class OfflineMessageQueue {
  static readonly instance = new OfflineMessageQueue()

  isOnline = true
  onSend: ((message: OfflineMessage) => Promise<OfflineMessageSendResult>) | undefined
  onMarkFailed: ((message: OfflineMessage) => Promise<void>) | undefined

  private queue: readonly OfflineMessage[] = []
  private account = ''
  private isProcessing = false
  private loading: Promise<void> | undefined

  constructor(
    private readonly store: Pick<Preferences, 'texts' | 'changeTexts'> = preferences,
    private readonly network: Connectivity = connectivity,
  ) {}

  async initialize(): Promise<void> {
    await this.load()
    this.isOnline = (await this.network.current()) !== 'none'
    console.debug('[OfflineQueue] Initial network status:', this.networkStatus)
    this.network.listen((kind) => {
      const wasOnline = this.isOnline
      this.isOnline = kind !== 'none'
      console.debug('[OfflineQueue] Network changed:', this.networkStatus)
      if (!wasOnline) void this.processQueue()
    })
    void this.processQueue()
  }

  /** Tells who is signed in, by uuid; empty when nobody is. Their messages go out now. */
  setAccount(account: string): void {
    this.account = account
    void this.processQueue()
  }

  async enqueue(message: OfflineMessage): Promise<void> {
    await this.change((queue) => [...queue, message])
    console.debug(`[OfflineQueue] Enqueued message: ${message.id} (queue: ${this.queue.length})`)
    void this.processQueue()
  }

  /** Call it as soon as a message needs no sending any more: deleted, sent by hand or seen as sent. */
  dequeue(id: string): Promise<void> {
    return this.change((queue) => queue.filter((message) => message.id !== id))
  }

  /** Drops what the signed-in user has queued; others' messages wait for their authors. */
  clear(): Promise<void> {
    const { account } = this
    return this.change((queue) => queue.filter((message) => message.owner !== account))
  }

  /** Offers every message that is queued now to `onSend`, once. Only one such round runs at a time. */
  async processQueue(): Promise<void> {
    const due = this.queue.filter((message) => this.isDue(message))
    if (this.isProcessing || !this.onSend || !this.isOnline || due.length === 0) return
    this.isProcessing = true
    const { account } = this
    try {
      console.debug(`[OfflineQueue] Processing ${due.length} queued messages`)
      for (const message of due) {
        if (!this.isOnline) {
          console.debug('[OfflineQueue] Network lost, stopping')
          return
        }
        if (this.isDue(message)) await this.offer(message)
      }
    } finally {
      this.isProcessing = false
      // Who signed in meanwhile was turned away.
      if (this.account !== account) void this.processQueue()
    }
  }

  /** False once the message was taken out or its author has signed out. */
  private isDue(message: OfflineMessage): boolean {
    return message.owner === this.account && this.queue.includes(message)
  }

  private async offer(message: OfflineMessage): Promise<void> {
    const { id } = message
    try {
      const result = await this.onSend?.(message)
      if (result === 'success') {
        await this.dequeue(id)
        console.debug('[OfflineQueue] Sent successfully:', id)
      } else if (result === 'permanentFailure') {
        await this.giveUp(message, 'Permanent failure')
      } else if (result === 'retry' && (await this.mayRetry(message, 'Max retries reached'))) {
        console.debug(`[OfflineQueue] Retry ${message.retryCount}/${MAX_TRIES}: ${id}`)
        await delay(PAUSE_MS)
      }
    } catch (error) {
      console.debug('[OfflineQueue] Send error:', error)
      await this.mayRetry(message, 'Max retries reached after error')
    }
  }

  private async mayRetry(message: OfflineMessage, lastWord: string): Promise<boolean> {
    if (!this.isDue(message)) return false
    message.retryCount++
    if (message.retryCount >= MAX_TRIES) {
      await this.giveUp(message, lastWord)
      return false
    }
    await this.change((queue) => queue.map((other) => (other.id === message.id ? message : other)))
    return true
  }

  private async giveUp(message: OfflineMessage, reason: string): Promise<void> {
    // During the attempt it may have arrived on another road, or its author may have signed out.
    if (!this.isDue(message)) return
    console.debug(`[OfflineQueue] ${reason}, marking failed: ${message.id}`)
    await this.onMarkFailed?.(message)
    await this.dequeue(message.id)
  }

  private load(): Promise<void> {
    this.loading ??= this.readStored()
    return this.loading
  }

  private async readStored(): Promise<void> {
    try {
      const texts = (await this.store.texts(KEY)) ?? []
      this.queue = texts.flatMap(readable)
      console.debug(`[OfflineQueue] Loaded ${this.queue.length} messages from storage`)
    } catch (error) {
      console.debug('[OfflineQueue] Load error:', error)
    }
  }

  /** Other windows have queues of their own over the same stored list, so it is changed, not replaced. */
  private async change(change: Change): Promise<void> {
    await this.load()
    this.queue = change(this.queue)
    try {
      await this.store.changeTexts(KEY, (texts) =>
        change(texts.flatMap(readable)).map(OfflineMessage.toText),
      )
    } catch (error) {
      console.debug('[OfflineQueue] Save error:', error)
    }
  }

  private get networkStatus(): string {
    return this.isOnline ? 'online' : 'offline'
  }
}

function readable(text: string): OfflineMessage[] {
  try {
    return [OfflineMessage.fromText(text)]
  } catch {
    return []
  }
}
