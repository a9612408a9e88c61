import { Fields, parseJson } from '@/core/utils/json'

/** The red packet or transfer in a message's text, as it was when it was sent. */
export function readPayment<T>(content: string, fromJson: (json: Fields) => T): T | undefined {
  if (!content.trimStart().startsWith('{')) return undefined
  try {
    return fromJson(Fields.of(parseJson(content)))
  } catch (error) {
    console.debug('[Wallet] Payment not readable:', error)
    return undefined
  }
}
