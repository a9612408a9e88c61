import { Deferred } from '@/core/utils/Deferred'
import { delay } from '@/core/utils/delay'
import { FreshRuns } from '@/core/utils/FreshRuns'
import { Listeners } from '@/core/utils/Listeners'
import { Timer } from '@/core/utils/Timer'
import type { Message } from '@/domain/chatService/models/Message'
import { type Connectivity, connectivity } from '@/platform/connectivity'
import { type Preferences, preferences } from '@/platform/preferences'
import { OfflineMessage } from './OfflineMessage'

/**
 * The server's message once it has it, or that it is recalled. `postponed`: the attempt does not count,
 * as the session has ended or nobody answered.
 */
export type OfflineMessageSendResult =
  Message | 'recalled' | 'retry' | 'permanentFailure' | 'postponed'

/** How a queued message has ended; without `sent` it was given up. */
export interface QueueOutcome {
  readonly queued: OfflineMessage
  readonly sent?: Message
}

type Change = (queue: readonly OfflineMessage[]) => readonly OfflineMessage[]

const KEY = 'offline_message_queue'
const MAX_TRIES = 3
const PAUSE_MS = 2_000
/** The longest that a new text lets the older ones go first. */
const PATIENCE_MS = 5_000

/**
 * Texts that are not sent yet, in the order in which they were written. They survive restarts and go
 * out when the device is online and their author is signed in.
 */
export class OfflineMessageQueue {
  static readonly instance = new OfflineMessageQueue()

  isOnline = true
  onSend: ((message: OfflineMessage) => Promise<OfflineMessageSendResult>) | undefined
  /** Tells how messages ended, whoever shows them. */
  readonly outcomes = new Listeners<QueueOutcome>()

  private account = ''
  /** Those of the stored messages and those that the device had no room for. */
  private readonly waiting = new Map<string, OfflineMessage>()
  /** Taken out, although the stored list may not show it yet. */
  private readonly ended = new Set<string>()
  /** Somebody else is sending these at the moment. */
  private readonly held = new Set<string>()
  /** They have just failed, and rest until their next attempt. */
  private readonly resting = new Set<string>()
  private readonly rounds = new FreshRuns(() => this.runRound())
  private readonly nextRound = new Timer()
  private networkBack = new Deferred()

  constructor(
    private readonly store: Pick<Preferences, 'texts' | 'changeTexts'> = preferences,
    private readonly network: Connectivity = connectivity,
  ) {}

  async initialize(): Promise<void> {
    this.isOnline = (await this.network.current()) !== 'none'
    console.debug('[OfflineQueue] Initial network status:', this.networkStatus)
    this.network.listen((kind) => {
      const wasOnline = this.isOnline
      this.isOnline = kind !== 'none'
      console.debug('[OfflineQueue] Network changed:', this.networkStatus)
      if (wasOnline || !this.isOnline) return
      this.networkBack.resolve()
      this.networkBack = new Deferred()
      this.resting.clear()
      void this.processQueue()
    })
    void this.processQueue()
  }

  /** Done as soon as the device has a network. */
  async whenOnline(): Promise<void> {
    if (!this.isOnline) await this.networkBack.promise
  }

  /** Tells who is signed in, by uuid; empty when nobody is. Their messages go out now. */
  setAccount(account: string): void {
    this.account = account
    void this.processQueue()
  }

  async enqueue(message: OfflineMessage): Promise<void> {
    this.held.delete(message.id)
    await this.keep(message)
    console.debug(`[OfflineQueue] Enqueued message: ${message.id} (queue: ${this.waiting.size})`)
    void this.processQueue()
  }

  /**
   * Keeps a message that the caller is about to send: the queue sends it only when the client is closed
   * before the caller has said how it ended, with `enqueue` or `dequeue`.
   */
  async hold(message: OfflineMessage): Promise<void> {
    this.held.add(message.id)
    await this.keep(message)
  }

  /** Call it as soon as a message needs no sending any more: deleted, sent by hand or seen as sent. */
  async dequeue(id: string): Promise<void> {
    this.held.delete(id)
    this.ended.add(id)
    this.waiting.delete(id)
    await this.change((queue) => queue.filter((message) => message.id !== id))
  }

  /** Whether the message is still going to be sent. */
  async holds(id: string): Promise<boolean> {
    await this.load()
    return this.waiting.has(id)
  }

  /**
   * Done when the texts that wait in this conversation have gone out, or had their chance; undefined
   * when there are none.
   */
  olderTexts(chatId: string): Promise<void> | undefined {
    const isWaiting = [...this.waiting.values()].some(
      ({ id, owner, type, ...message }) =>
        type === 'text' &&
        message.chatId === chatId &&
        owner === this.account &&
        !this.held.has(id),
    )
    return isWaiting ? Promise.race([this.processQueue(), delay(PATIENCE_MS)]) : undefined
  }

  /** Drops what the signed-in user has queued; others' messages wait for their authors. */
  async clear(): Promise<void> {
    const { account } = this
    for (const { id, owner } of [...this.waiting.values()]) {
      if (owner !== account) continue
      this.ended.add(id)
      this.waiting.delete(id)
    }
    await this.change((queue) => queue.filter((message) => message.owner !== account))
  }

  /** Offers every message to `onSend`, once; whoever asks meanwhile gets one more round. */
  processQueue(): Promise<void> {
    return this.rounds.run()
  }

  private async runRound(): Promise<void> {
    await this.load()
    if (!this.onSend || !this.isOnline) return
    const inOrder = [...this.waiting.values()].sort((a, b) => +a.createdAt - +b.createdAt)
    for (const message of inOrder) {
      if (!this.isOnline) {
        console.debug('[OfflineQueue] Network lost, stopping')
        return
      }
      if (this.isDue(message)) await this.offer(message)
    }
    if (this.resting.size === 0 || this.nextRound.isRunning) return
    this.nextRound.start(PAUSE_MS, () => {
      this.resting.clear()
      void this.processQueue()
    })
  }

  /** False once the message was taken out or its author has signed out. */
  private isDue({ id, owner }: OfflineMessage): boolean {
    const isFree = !this.held.has(id) && !this.resting.has(id)
    return owner === this.account && this.waiting.has(id) && isFree
  }

  private async offer(message: OfflineMessage): Promise<void> {
    const { id } = message
    const result = await this.attempt(message)
    // During the attempt it may have arrived on another road, or its author may have signed out.
    if (!this.isDue(message) || result === 'postponed') return
    if (result === 'recalled') return this.dequeue(id)
    if (typeof result === 'object') {
      await this.end({ queued: message, sent: result })
      console.debug('[OfflineQueue] Sent successfully:', id)
      return
    }
    message.retryCount++
    if (result === 'permanentFailure' || message.retryCount >= MAX_TRIES) {
      console.debug(`[OfflineQueue] ${result}, marking failed: ${id}`)
      await this.end({ queued: message })
      return
    }
    this.resting.add(id)
    console.debug(`[OfflineQueue] Retry ${message.retryCount}/${MAX_TRIES}: ${id}`)
    await this.change((queue) => queue.map((other) => (other.id === id ? message : other)))
  }

  private async attempt(message: OfflineMessage): Promise<OfflineMessageSendResult> {
    try {
      return (await this.onSend?.(message)) ?? 'retry'
    } catch (error) {
      console.debug('[OfflineQueue] Send error:', error)
      return 'retry'
    }
  }

  private async end(outcome: QueueOutcome): Promise<void> {
    this.outcomes.tell(outcome)
    await this.dequeue(outcome.queued.id)
  }

  private async keep(message: OfflineMessage): Promise<void> {
    // Before any wait: whoever takes the message out a moment later must find it.
    this.ended.delete(message.id)
    this.waiting.set(message.id, message)
    await this.change((queue) => [...queue.filter(({ id }) => id !== message.id), message])
  }

  /** Reads the stored list anew: an earlier reading may have failed. */
  private async load(): Promise<void> {
    try {
      for (const message of ((await this.store.texts(KEY)) ?? []).flatMap(readable)) {
        const isKnown = this.waiting.has(message.id) || this.ended.has(message.id)
        if (!isKnown) this.waiting.set(message.id, message)
      }
    } catch (error) {
      console.debug('[OfflineQueue] Load error:', error)
    }
  }

  private async change(change: Change): Promise<void> {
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
