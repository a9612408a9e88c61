import { isUnsent, type MessageItem } from '@/domain/messages/MessageItem'

/** Whether the server can write out what is said. */
export function canTranscribeVoice(message: MessageItem): boolean {
  const { type, isDeleted, burnAfterRead, burnLocked } = message
  return type === 'voice' && !isDeleted && !burnAfterRead && !burnLocked && !isUnsent(message)
}
