import { expect, test } from 'vitest'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageRow } from '@/testing/messageRow'
import { messageActions } from './messageActions'

const now = Date.UTC(2026, 0, 10)
const minute = 60_000
const hour = 60 * minute

const own = { content: 'Hello', isMe: true, status: 'sent' } as const
const ago = (time: number) => ({ createdAt: new Date(now - time) })

test.each<[string, Partial<MessageItem>, boolean, string]>([
  ['an own text', ago(minute), false, 'copy reply edit recall remove'],
  ['one after the time for recalls', ago(2 * minute), false, 'copy reply edit remove'],
  ['one that is 48 hours old', ago(48 * hour), false, 'copy reply edit remove'],
  ['an older one', ago(48 * hour + 1), false, 'copy reply remove'],
  ['one dated in the future', ago(-minute), false, 'copy reply edit remove'],
  ['one that failed', { ...ago(minute), status: 'failed' }, false, 'copy reply remove'],
  ['one that burns', { ...ago(minute), burnAfterRead: true }, false, 'edit recall remove'],
  ["somebody's text", { ...ago(hour), isMe: false }, false, 'copy reply remove'],
  ['the same for a moderator', { ...ago(hour), isMe: false }, true, 'copy reply recall remove'],
  ['a picture', { ...ago(hour), type: 'image', content: ' ' }, false, 'reply remove'],
  ['a voice note', { ...ago(hour), type: 'voice', content: '' }, false, 'reply transcribe remove'],
  ['a red packet', { ...ago(hour), type: 'redPacket', content: '{}' }, false, 'reply remove'],
])('%s', (_, changes, isModerator, actions) => {
  const message = messageRow({ ...own, ...changes })
  const rights = { isModerator, recallMinutes: 2, now }
  const offered = Object.entries(messageActions).filter(([, action]) =>
    action.isOffered(message, rights),
  )
  expect(offered.map(([name]) => name).join(' ')).toBe(actions)
})
