import { expect, test } from 'vitest'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageRow } from '@/testing/messageRow'
import { offeredActions } from './offeredActions'

const now = Date.UTC(2026, 0, 10)
const minute = 60_000
const hour = 60 * minute

const own = { content: 'Hello', isMe: true, status: 'sent' } as const
const ago = (time: number) => ({ createdAt: new Date(now - time) })

test.each<[string, Partial<MessageItem>, boolean, string]>([
  ['an own text', ago(minute), false, 'copy reply edit recall delete'],
  ['one after the time for recalls', ago(2 * minute), false, 'copy reply edit delete'],
  ['one that is 48 hours old', ago(48 * hour), false, 'copy reply edit delete'],
  ['an older one', ago(48 * hour + 1), false, 'copy reply delete'],
  ['one dated in the future', ago(-minute), false, 'copy reply edit delete'],
  ['one that failed', { ...ago(minute), status: 'failed' }, false, 'copy reply edit delete'],
  ['one that burns', { ...ago(minute), burnAfterRead: true }, false, 'edit recall delete'],
  ["somebody's text", { ...ago(hour), isMe: false }, false, 'copy reply delete'],
  ['the same for a moderator', { ...ago(hour), isMe: false }, true, 'copy reply recall delete'],
  ['a picture', { ...ago(hour), type: 'image', content: ' ' }, false, 'reply delete'],
  ['a red packet', { ...ago(hour), type: 'redPacket', content: '{}' }, false, 'reply delete'],
])('%s', (_, changes, isModerator, actions) => {
  const message = messageRow({ ...own, ...changes })
  const offered = offeredActions(message, { isModerator, recallMinutes: 2, now })
  expect(offered.join(' ')).toBe(actions)
})
