import type { ServerResponse } from 'node:http'

/**
 * Ends the connection without a usable answer. A browser quietly sends a request again when a kept
 * connection closes without a byte, so it gets some bytes that are no HTTP.
 */
export function dropConnection({ socket }: ServerResponse) {
  socket?.end('dropped\r\n\r\n', () => socket.destroy())
}
