import type { Container } from '@/core/container/Container'
import { framePayload } from '@/core/utils/framePayload'
import { Fields } from '@/core/utils/json'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Handles one type of event for the life of the client; answers how to stop. */
export function onFrame(
  container: Container,
  type: string,
  handle: (fields: Fields) => void,
): () => void {
  const socket = container.notifier(webSocketServiceProvider)
  const handler = socket.registerHandler(type, (frame) => handle(new Fields(framePayload(frame))))
  return () => socket.unregisterHandler(handler)
}
