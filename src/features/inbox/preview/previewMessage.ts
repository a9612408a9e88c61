import { localized } from '@/core/i18n/localized'
import type { Message } from '@/domain/chatService/models/Message'
import { previewForMessage } from '@/domain/chats/chatPreviews'
import type { ChatType } from '@/domain/kinds/ChatType'
import { kindFacts, kindOfWire } from '@/domain/kinds/messageKinds'
import { fromApiMessage } from '@/domain/messages/fromApiMessage'
import { recallNotice } from '@/domain/messages/texts/recallNotice'
import { resolveSystemMessageText } from '@/domain/messages/texts/resolveSystemMessageText'
import { emojiPieces } from '@/shared/widgets/emoji/emojiPieces'

/** A message as somebody sees it who only looks into the conversation. */
export interface PreviewMessage {
  readonly id: string
  /** A notice stands in the middle and is nobody's; an emoji stands alone and large. */
  readonly look: 'notice' | 'emoji' | 'text'
  readonly text: string
  readonly isMine: boolean
  readonly senderName: string
  readonly createdAt: Date
}

/** Whoever looks in from outside sees nothing that is locked or recalled. */
export function previewMessage(
  message: Message,
  account: string,
  chatType: ChatType,
): PreviewMessage {
  const { msgId: id, senderName, createdAt } = message
  const isMine = message.senderId === account
  return { id, ...contentOf(message, account, chatType), isMine, senderName, createdAt }
}

function contentOf(
  message: Message,
  account: string,
  chatType: ChatType,
): Pick<PreviewMessage, 'look' | 'text'> {
  const { text = '', emojiName } = message.content
  if (message.isRevoked) {
    return {
      look: 'notice',
      text: recallNotice(fromApiMessage(message, account), account, chatType),
    }
  }
  const kind = kindOfWire(message.type)
  if (kind === 'system') return { look: 'notice', text: noticeOf(text, account) }
  if (message.burnAfterRead || kind === 'call' || kindFacts(kind).isWallet) {
    return { look: 'text', text: previewForMessage(message, account).text }
  }
  const [first, second] = emojiPieces((emojiName ?? text).trim())
  if (typeof first === 'object' && !second) return { look: 'emoji', text: first.emoji }
  return { look: 'text', text: text || localized(media) }
}

function noticeOf(text: string, account: string): string {
  const notice = resolveSystemMessageText(text, { currentUserId: account })
  return notice.trimStart().startsWith('{') ? resolveSystemMessageText('') : notice
}

const media = { zhCN: '[媒体消息]', zhTW: '[媒體消息]', en: '[Media]' }
