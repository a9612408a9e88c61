import type { Chat } from './Chat'
import { MessageType } from './Message'
import { postMessage } from './postMessage'
import type { World } from './World'

/** Writes a line such as "Ann invited Ben" into the chat; an object is for clients to word. */
export function postSystemText(world: World, chat: Chat, line: string | Record<string, unknown>) {
  const text = typeof line === 'string' ? line : JSON.stringify(line)
  postMessage(world, chat, { senderId: '', type: MessageType.system, content: { text } })
}
