import { localized, type Texts } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { e2eeTexts } from './e2eeTexts'

/** The server did not take or give keys; the message is meant for the user. */
export class KeyRequestError extends Error {
  override readonly name = 'KeyRequestError'

  constructor(
    readonly reply: ApiResponse,
    fallback: Texts,
  ) {
    super(wordsFor(reply.message.trim(), fallback))
  }
}

function wordsFor(said: string, fallback: Texts): string {
  const lower = said.toLowerCase()
  const known = serverWords.find(({ words }) => words.some((word) => lower.includes(word)))
  return known || !said ? localized(known?.text ?? fallback) : said
}

const serverWords = [
  {
    words: [e2eeTexts.registrationFailed.zhCN, 'register device key'],
    text: e2eeTexts.registrationFailed,
  },
  { words: [e2eeTexts.keysUnreadable.zhCN, 'read session key'], text: e2eeTexts.keysUnreadable },
]
