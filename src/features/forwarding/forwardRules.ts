import { text } from '@/core/i18n/text'
import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import type { MessageItem } from '@/domain/messages/MessageItem'

/** As much of what is forwarded as a group's rules ask about. */
export type ForwardedContent = Pick<MessageItem, 'type' | 'content'>

const media = new Set<ForwardedContent['type']>(['image', 'gif', 'video', 'file'])
const written = new Set<ForwardedContent['type']>(['text', 'image'])

/** Why this user can write nothing at all there, in their language. */
export function whyClosed(chat: Chat): string | undefined {
  if (chat.myRole >= ChatRole.admin) return undefined
  if (chat.type === 'channel') return text('only_admin_can_post_forward')
  if (chat.type === 'group' && !chat.canSendMessage) return text('group_muted_cannot_forward')
  return undefined
}

/** Why the group takes none of this from plain members. */
export function whyRefused(chat: Chat, contents: readonly ForwardedContent[]): string | undefined {
  for (const { type, content } of contents) {
    const words = written.has(type) ? content : undefined
    const reason = chat.outgoingRestriction(words, { media: media.has(type) })
    if (reason) return reason
  }
  return undefined
}
