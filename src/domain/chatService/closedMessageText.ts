import { localized, type Texts } from '@/core/i18n/localized'
import { kindFacts, kindNames, kindOfWire } from '@/domain/kinds/messageKinds'

const other: Texts = { zhCN: '[加密消息]', zhTW: '[加密消息]', en: '[Encrypted message]' }

/** Stands in for a message that cannot be opened. */
export function closedMessageText(wireType: unknown): string {
  const closed = typeof wireType === 'number' ? kindFacts(kindOfWire(wireType)).closed : undefined
  return localized(closed ?? other)
}

const all = new Set(
  [other, ...kindNames.map((kind) => kindFacts(kind).closed)].flatMap((texts = other) =>
    Object.values(texts),
  ),
)

/** Whether this is such a text, in whatever language. */
export const isClosedMessageText = (text: string): boolean => all.has(text)
