import { localized, type Texts } from '@/core/i18n/localized'
import { kindFacts, kindOfWire } from '@/domain/kinds/messageKinds'

const other: Texts = { zhCN: '[加密消息]', zhTW: '[加密消息]', en: '[Encrypted message]' }

/** Stands in for a message that cannot be opened. */
export function closedMessageText(wireType: unknown): string {
  const closed = typeof wireType === 'number' ? kindFacts(kindOfWire(wireType)).closed : undefined
  return localized(closed ?? other)
}
