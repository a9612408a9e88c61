import { localized, type Texts } from '@/core/i18n/localized'
import type { MessageItem, MessageItemType } from '@/domain/messages/MessageItem'
import { chatPreviewLabel } from '@/domain/messages/texts/chatPreviewLabel'

const media: Partial<Record<MessageItemType, Texts>> = {
  video: { zhCN: '🎬 视频', zhTW: '🎬 影片', en: '🎬 Video' },
  image: { zhCN: '📷 图片', zhTW: '📷 圖片', en: '📷 Photo' },
  voice: { zhCN: '🎤 语音消息', zhTW: '🎤 語音訊息', en: '🎤 Voice message' },
}

const file: Texts = { zhCN: '文件', zhTW: '檔案', en: 'File' }

/** A message in one line, for the strip above the field. */
export function messagePreview({ type, content, fileName }: MessageItem): string {
  if (type === 'file') return `📎 ${fileName || localized(file)}`
  if (type === 'redPacket' || type === 'transfer') return chatPreviewLabel(type)
  const label = media[type]
  return label ? localized(label) : content
}

/** What the others read above a reply: the quoted words, or what was quoted when it had none. */
export function quotedWords(message: MessageItem): string {
  const { type, content } = message
  const hasWords = content.trim() !== '' && type !== 'redPacket' && type !== 'transfer'
  return hasWords ? content : messagePreview(message)
}
