import { beforeEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageRow } from '@/testing/messageRow'
import { quotedWords } from './messagePreview'

beforeEach(() => setCurrentLanguage(AppLanguage.en))

test.each<[Partial<MessageItem>, string]>([
  [{ type: 'text', content: 'When?' }, 'When?'],
  [{ type: 'image', content: 'Sunset' }, 'Sunset'],
  [{ type: 'image', content: '' }, '📷 Photo'],
  [{ type: 'gif', content: '' }, '[Photo]'],
  [{ type: 'file', content: '', fileName: 'plan.pdf' }, '📎 plan.pdf'],
  [{ content: 'Burnt', burnAfterRead: true }, '[Burn after reading]'],
  [{ content: 'Oops', isDeleted: true }, 'This message was revoked'],
  [{ type: 'transfer', content: '{"amount":5}' }, '[Transfer]'],
])('of %o a reply quotes %s', (message, words) => {
  expect(quotedWords(messageRow({ seq: 1, ...message }))).toBe(words)
})
