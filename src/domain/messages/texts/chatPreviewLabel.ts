import { localized, type Texts } from '@/core/i18n/localized'
import { kindFacts, type MessageItemType } from '@/domain/kinds/messageKinds'

const anyMessage: Texts = { zhCN: '[消息]', zhTW: '[訊息]', en: '[Message]' }

/** Nothing of a message that burns after reading is shown outside its conversation. */
const burning = {
  zhCN: '[阅后即焚消息]',
  zhTW: '[閱後即焚訊息]',
  en: '[Burn after reading]',
}

/** What stands in place of a message that is no text. */
export const chatPreviewLabel = (type: MessageItemType): string =>
  localized(kindFacts(type).label ?? anyMessage)

export const burnAfterReadLabel = (): string => localized(burning)

/** Server and cache keep this label as a text, in the language of whoever wrote it. */
export const isBurnAfterReadLabel = (text: string): boolean => Object.values(burning).includes(text)
