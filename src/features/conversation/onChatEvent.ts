import type { Ref } from '@/core/container/Ref'
import { framePayload } from '@/core/utils/framePayload'
import { Fields } from '@/core/utils/json'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Hears these live events as long as the holder lives, but only those of this conversation. */
export function onChatEvent(
  ref: Ref,
  chatId: string,
  types: readonly string[],
  handler: (event: Fields) => void,
): void {
  onEvent(ref, types, (event) => {
    if (event.anyText('chat_id') === chatId) handler(event)
  })
}

export function onEvent(ref: Ref, types: readonly string[], handler: (event: Fields) => void) {
  const socket = ref.notifier(webSocketServiceProvider)
  const handles = types.map((type) =>
    socket.registerHandler(type, (frame) => handler(new Fields(framePayload(frame)))),
  )
  ref.onDispose(() => {
    for (const handle of handles) socket.unregisterHandler(handle)
  })
}
