import { anyText } from '@/core/utils/json'

/** How the service wants messages to be encrypted: not at all, where possible, or always. */
export type MessageCryptoMode = 'plain' | 'compatible' | 'strict'

export const MessageCryptoMode = {
  fromRaw(value: unknown): MessageCryptoMode {
    const mode = (anyText(value) ?? '').trim().toLowerCase()
    return mode === 'compatible' || mode === 'strict' ? mode : 'plain'
  },
}
