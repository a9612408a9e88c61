import type { Message } from './Message'
import type { World } from './World'

/** Lets the members of the chat see the uploads that a message shows or names. */
export function shareMedia(world: World, message: Message) {
  const { content, mediaRefs = [] } = message
  const parts = [content, content.media, content.voice, content.file]
  const shown = parts.flatMap((part) => {
    const { url, thumbnail } = (part ?? {}) as Record<string, unknown>
    return [url, thumbnail]
  })
  for (const reference of [...shown, ...mediaRefs]) {
    if (typeof reference === 'string') {
      world.uploads.get(pathOf(reference))?.chats.add(message.chatId)
    }
  }
}

const pathOf = (reference: string) =>
  URL.canParse(reference, 'http://stand-in') ? new URL(reference, 'http://stand-in').pathname : ''
