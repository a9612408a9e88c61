import type { Message } from './Message'
import { maySeeUpload } from './maySeeUpload'
import type { World } from './World'

/**
 * Lets the members of the chat see the uploads that a message shows or names, as far as its sender may
 * see them.
 */
export function shareMedia(world: World, message: Message) {
  const { content, mediaRefs = [] } = message
  const parts = [content, content.media, content.voice, content.file]
  const shown = parts.flatMap((part) => {
    const { url, thumbnail } = (part ?? {}) as Record<string, unknown>
    return [url, thumbnail]
  })
  for (const reference of [...shown, ...mediaRefs]) {
    if (typeof reference !== 'string') continue
    const upload = world.uploads.get(pathOf(reference))
    if (!upload) continue
    const isDemo = upload.ownerId === undefined
    if (isDemo || maySeeUpload(world, message.senderId, upload)) upload.chats.add(message.chatId)
  }
}

const pathOf = (reference: string) =>
  URL.canParse(reference, 'http://stand-in') ? new URL(reference, 'http://stand-in').pathname : ''
