import { socketUrl } from '@/core/constants/hosts'
import { Deferred } from '@/core/utils/Deferred'
import { Timer } from '@/core/utils/Timer'
import { withoutQueries } from '@/core/utils/withoutQueries'
import type { OpenSocket, Socket } from '@/platform/socket'

interface ConnectionEvents {
  opened(): void
  received(data: unknown): void
  /** The handshake failed, or the connection broke. */
  lost(): void
}

const CLOSE_LIMIT_MS = 2_000

/** One socket, from its handshake to its end. Once it was told to close, it tells nothing more. */
export class Connection {
  private events: ConnectionEvents | undefined
  private socket: Socket | undefined
  private readonly timer = new Timer()
  private readonly handshake = new Deferred()
  private readonly end = new Deferred()

  constructor(
    readonly token: string,
    events: ConnectionEvents,
  ) {
    this.events = events
  }

  /** Done when the handshake has succeeded, failed or been given up. */
  get settled(): Promise<void> {
    return this.handshake.promise
  }

  open(openSocket: OpenSocket, limit: number): void {
    if (!this.events) return
    console.debug('[WS] Connecting to:', socketUrl)
    this.timer.start(limit, () => this.fail('WebSocket connection timeout'))
    try {
      const query = `device_type=android&token=${encodeURIComponent(this.token)}`
      this.socket = openSocket(`${socketUrl}?${query}`, {
        opened: () => this.opened(),
        received: (data) => this.events?.received(data),
        closed: (code, reason) => this.closed(code, reason),
      })
    } catch (error) {
      this.fail(String(error))
    }
  }

  send(text: string): boolean {
    return this.socket?.send(text) ?? false
  }

  /** Done when the socket is closed; one that hangs is left to itself. */
  async close(): Promise<void> {
    this.fallSilent()
    if (!this.socket) return
    this.socket.close()
    this.timer.start(CLOSE_LIMIT_MS, this.end.resolve)
    await this.end.promise
    this.timer.stop()
  }

  private opened(): void {
    if (!this.events) return
    this.timer.stop()
    this.events.opened()
    this.handshake.resolve()
  }

  private closed(code: number, reason: string): void {
    this.end.resolve()
    const { events } = this
    if (!events) return
    console.debug(`[WS] Connection closed, code=${code}${reason && `, reason=${reason}`}`)
    this.fallSilent()
    events.lost()
  }

  private fail(error: string): void {
    const { events } = this
    console.debug('[WS] Connection error:', withoutQueries(error))
    void this.close()
    events?.lost()
  }

  private fallSilent(): void {
    this.events = undefined
    this.timer.stop()
    this.handshake.resolve()
  }
}
