import { type OpenSocket, openSocket, type Socket } from '../../../platform/socket'
import { socketUrl } from '../../constants/hosts'
import { Notifier } from '../../container/Notifier'
import { isObject, type JsonObject, parseJson } from '../../utils/json'

export type WSConnectionState = 'disconnected' | 'connecting' | 'connected' | 'reconnecting'

/** Gets the whole frame; read its fields through `framePayload`. */
export type FrameHandler = (frame: JsonObject) => void

/** The one live connection: events from the server, and the few frames that the client sends. */
export class WebSocketService extends Notifier<WSConnectionState> {
  private socket: Socket | undefined
  private counter = 0
  private seq = 0
  private readonly handlers = new Map<string, { type: string; handler: FrameHandler }>()

  constructor(private readonly open: OpenSocket = openSocket) {
    super('disconnected')
  }

  connect(token: string): void {
    this.disconnect()
    this.publish('connecting')
    this.socket = this.open(`${socketUrl}?device_type=android&token=${encodeURIComponent(token)}`, {
      opened: () => this.publish('connected'),
      received: (data) => this.receive(data),
      closed: () => this.publish('disconnected'),
    })
  }

  disconnect(): void {
    this.socket?.close()
    this.socket = undefined
    this.publish('disconnected')
  }

  /** Answers the handle that `unregisterHandler` takes. */
  registerHandler(type: string, handler: FrameHandler): string {
    const handle = `${type}_${++this.counter}`
    this.handlers.set(handle, { type, handler })
    return handle
  }

  unregisterHandler(handle: string): void {
    this.handlers.delete(handle)
  }

  /** False when the frame was queued or dropped. */
  send(message: JsonObject): boolean {
    if (this.state !== 'connected') return false
    this.socket?.send(JSON.stringify({ ...message, seq: ++this.seq }))
    return true
  }

  subscribeChats(chatIds: readonly string[]): void {
    this.send({ type: 'subscribe', data: { chat_ids: chatIds } })
  }

  queryOnlineStatus(userIds: readonly string[]): void {
    this.send({ type: 'online', data: { user_ids: userIds } })
  }

  sendTyping(chatId: string, typing: boolean): void {
    this.send({ type: 'typing', data: { chat_id: chatId, action: typing ? 'start' : 'stop' } })
  }

  override dispose(): void {
    this.disconnect()
    super.dispose()
  }

  private receive(data: unknown): void {
    const frame = typeof data === 'string' ? parseJson(data) : undefined
    if (!isObject(frame)) return
    for (const { type, handler } of [...this.handlers.values()]) {
      if (type === frame.type) handler(frame)
    }
  }
}
