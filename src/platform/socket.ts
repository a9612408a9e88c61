export interface Socket {
  /** False while the connection is closing: the engine would drop the text without a word. */
  send(text: string): boolean
  close(): void
}

export interface SocketEvents {
  opened(): void
  /** Text frames arrive as text, others as the engine gives them. */
  received(data: unknown): void
  /** Told once, whether the connection failed, broke or was closed. */
  closed(code: number, reason: string): void
}

export type OpenSocket = (url: string, events: SocketEvents) => Socket

export const openSocket: OpenSocket = (url, events) => {
  const socket = new WebSocket(url)
  socket.onopen = () => events.opened()
  socket.onmessage = (event) => events.received(event.data)
  // An error is always followed by a close; one of the two is enough.
  socket.onclose = (event) => events.closed(event.code, event.reason)
  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) return false
      socket.send(text)
      return true
    },
    close: () => socket.close(),
  }
}
