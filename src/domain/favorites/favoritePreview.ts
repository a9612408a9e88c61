import { localized, type Texts } from '@/core/i18n/localized'
import { kindFacts, type MessageItemType } from '@/domain/kinds/messageKinds'
import { resolveSystemMessageText } from '@/domain/messages/texts/resolveSystemMessageText'
import type { FavoriteMessageEntry } from './FavoriteMessageEntry'

/** What the list of favourites calls some kinds in other words than conversations do. */
const labels: Partial<Record<MessageItemType, Texts>> = {
  text: { zhCN: '[文本消息]', zhTW: '[文字訊息]', en: '[Text message]' },
  audio: { zhCN: '[音频]', zhTW: '[音訊]', en: '[Audio]' },
  gif: { zhCN: '[GIF]', zhTW: '[GIF]', en: '[GIF]' },
  contact: { zhCN: '[名片]', zhTW: '[名片]', en: '[Contact card]' },
  poll: { zhCN: '[投票]', zhTW: '[投票]', en: '[Poll]' },
  system: { zhCN: '[系统消息]', zhTW: '[系統訊息]', en: '[System message]' },
}

type Entry = Pick<
  FavoriteMessageEntry,
  'type' | 'content' | 'fileName' | 'locationTitle' | 'locationAddress'
>

/** A favourite in one line: its words, or what it is. */
export function favoritePreview(entry: Entry): string {
  const { type, fileName } = entry
  const texts = labels[type] ?? kindFacts(type).label
  const label = texts ? localized(texts) : ''
  return type === 'file' ? `${label} ${fileName?.trim() ?? ''}`.trim() : wordsOf(entry) || label
}

function wordsOf({ type, content, locationTitle, locationAddress }: Entry): string | undefined {
  switch (type) {
    case 'text':
    case 'image':
    case 'voice':
    case 'contact':
      return content.trim()
    case 'location':
      return locationTitle?.trim() || locationAddress?.trim()
    case 'system':
      return content.trim() && resolveSystemMessageText(content.trim())
    default:
      return undefined
  }
}
