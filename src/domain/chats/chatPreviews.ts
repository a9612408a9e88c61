import { closedMessageText, isClosedMessageText } from '@/domain/chatService/closedMessageText'
import type { Message } from '@/domain/chatService/models/Message'
import {
  kindFacts,
  kindOfWire,
  type MessageItemType,
  messageKinds,
} from '@/domain/kinds/messageKinds'
import {
  burnAfterReadLabel,
  chatPreviewLabel,
  isBurnAfterReadLabel,
} from '@/domain/messages/texts/chatPreviewLabel'
import { localizedCallPreview } from '@/domain/messages/texts/localizedCallPreview'
import {
  looksLikeServerSystemPreviewText,
  resolveServerPreviewText,
} from '@/domain/messages/texts/resolveServerPreviewText'
import { resolveSystemMessageText } from '@/domain/messages/texts/resolveSystemMessageText'

function previewOf(type: MessageItemType, text: string, account: string): string {
  if (type === 'text') return text
  if (type === 'call') return localizedCallPreview(text)
  if (type === 'system') return resolveSystemMessageText(text, { currentUserId: account })
  return chatPreviewLabel(type)
}

/**
 * The preview of a row that the server lists or the cache keeps. Both write many notices as plain
 * texts; labels come back in the language of today.
 */
export function keptPreview(
  kept: string | undefined,
  type: MessageItemType,
  account: string,
): string {
  // The server may list the payment itself, which nobody can read.
  if (kindFacts(type).isWallet) return chatPreviewLabel(type)
  const text = kept?.trim() ?? ''
  if (looksLikeServerSystemPreviewText(text)) return resolveServerPreviewText(text, account)
  if (type === 'text' && isBurnAfterReadLabel(text)) return burnAfterReadLabel()
  if (type === 'text' && isClosedMessageText(text)) return closedMessageText(messageKinds.text.wire)
  return previewOf(type, text, account)
}

export interface Preview {
  readonly text: string
  readonly type: MessageItemType
}

/** The preview of a message that has just been written. */
export function previewForMessage(message: Message, account: string): Preview {
  const type = kindOfWire(message.type)
  if (message.burnAfterRead) return { text: burnAfterReadLabel(), type }
  const { text } = message.content
  const isWithoutWords = type === 'text' && text === undefined
  return {
    text: isWithoutWords ? chatPreviewLabel('text') : previewOf(type, text ?? '', account),
    type,
  }
}
