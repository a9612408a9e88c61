import { isUnsent, type MessageItem } from '@/domain/messages/MessageItem'
import { kindFacts } from '@/domain/messages/messageKinds'

export type MessageAction = 'copy' | 'reply' | 'edit' | 'recall' | 'delete'

interface Rights {
  /** Runs the group. */
  readonly isModerator: boolean
  /** Minutes for which own messages can be recalled. */
  readonly recallMinutes: number
  readonly now: number
}

const EDITABLE_FOR = 48 * 60 * 60_000

/** What can be done with a message, in the order of the menu. */
export function offeredActions(message: MessageItem, rights: Rights): readonly MessageAction[] {
  const offered: Record<MessageAction, boolean> = {
    copy: copiedText(message) !== undefined,
    reply: !message.burnAfterRead,
    edit: canEditChatMessage(message, rights.now),
    recall: canRecall(message, rights),
    delete: true,
  }
  const actions = Object.keys(offered) as MessageAction[]
  return actions.filter((action) => offered[action])
}

export function canEditChatMessage({ isMe, type, createdAt }: MessageItem, now: number): boolean {
  return isMe && type === 'text' && now - createdAt.getTime() <= EDITABLE_FOR
}

/** Undefined when the message may not be copied, or holds nothing for people to read. */
export function copiedText(message: MessageItem): string | undefined {
  const { type, content, fileName, isDeleted, burnAfterRead, burnLocked, burnAfterSeconds } =
    message
  if (isDeleted || burnAfterRead || burnLocked || burnAfterSeconds >= 1) return undefined
  if (type === 'system' || kindFacts(type).isWallet) return undefined
  const text = type === 'file' && fileName ? fileName : content
  return text.trim() === '' ? undefined : text
}

function canRecall(message: MessageItem, { isModerator, recallMinutes, now }: Rights): boolean {
  if (message.isDeleted || message.type === 'system' || isUnsent(message)) return false
  const age = now - message.createdAt.getTime()
  return isModerator || (message.isMe && age >= 0 && age < recallMinutes * 60_000)
}
