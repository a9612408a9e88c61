import { localized, type Texts } from '@/core/i18n/localized'
import { kindFacts } from '@/domain/kinds/messageKinds'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { burnAfterReadLabel, chatPreviewLabel } from '@/domain/messages/texts/chatPreviewLabel'
import { recalledText } from '@/domain/messages/texts/messageTexts'

const file: Texts = { zhCN: '文件', zhTW: '檔案', en: 'File' }

/** A message in one line, for the strip above the field. */
export function messagePreview({ type, content, fileName }: MessageItem): string {
  const { isWallet, labelInReply } = kindFacts(type)
  if (type === 'file') return `📎 ${fileName || localized(file)}`
  if (isWallet) return chatPreviewLabel(type)
  if (labelInReply) return localized(labelInReply)
  return content.trim() === '' ? chatPreviewLabel(type) : content
}

/** What the others read above a reply: the quoted words, or what was quoted when it had none. */
export function quotedWords(message: MessageItem): string {
  if (message.isDeleted) return recalledText()
  if (message.burnAfterRead) return burnAfterReadLabel()
  const hasWords = message.content.trim() !== '' && !kindFacts(message.type).isWallet
  return hasWords ? message.content : messagePreview(message)
}
