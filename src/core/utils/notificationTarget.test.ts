import { expect, test } from 'vitest'
import {
  freshForegroundPush,
  notificationBelongsTo,
  notificationChatType,
  pushPayload,
  socketNotification,
} from './notificationTarget'

test.each([
  ['Group', 'group'],
  ['1', 'private'],
  [3, 'channel'],
  ['4', undefined],
  ['constructor', undefined],
  [undefined, undefined],
])('a chat of the type %s is %s', (value, type) => {
  expect(notificationChatType(value)).toBe(type)
})

test.each([
  [{ data: { chat_id: 'a' }, chat_id: 'b' }, 'a'],
  [{ data: '{"chat_id":"a"}' }, 'a'],
  [{ data: 'hello', chat_id: 'b' }, 'b'],
])('the fields of %j', (payload, chatId) => {
  expect(pushPayload(payload).chat_id).toBe(chatId)
})

test.each([
  [{ recipient_uuid: 'ann' }, 'ann', false, true],
  [{ recipient_uuid: 'ben' }, 'ann', true, false],
  [{}, 'ann', true, true],
  [{}, 'ann', false, false],
  [{}, '', true, false],
])('%j is for "%s", who knows the chat: %s', (payload, account, isKnown, expected) => {
  expect(notificationBelongsTo(payload, account, isKnown)).toBe(expected)
})

const now = 1_000_000
const push = { type: 'new_message', message_id: 7, sent_at_ms: now - 30_000 }

test.each([
  [{}, true],
  [{ sent_at_ms: String(now + 30_000) }, true],
  [{ sent_at_ms: now - 30_001 }, false],
  [{ sent_at_ms: 'soon' }, false],
  [{ message_id: '' }, false],
  [{ type: 'incoming_call' }, false],
])('a push with %j is fresh: %s', (changes, fresh) => {
  expect(freshForegroundPush({ ...push, ...changes }, now)).toBe(fresh)
})

const message = {
  recipient: 'ann',
  chatId: 'c',
  chatType: 'group',
  messageId: 'm',
  body: 'Hi',
  silent: true,
  createdAt: new Date(now - 30_000),
  notificationsOn: true,
  muted: false,
  systemAlerts: false,
} as const

test('a live message is told of in the words of the native side', () => {
  expect(socketNotification(message, now)).toEqual({
    recipient_uuid: 'ann',
    chat_id: 'c',
    chat_type: 'group',
    message_id: 'm',
    body: 'Hi',
    silent: true,
  })
})

test.each([
  { muted: true },
  { systemAlerts: true },
  { notificationsOn: false },
  { recipient: '' },
  { createdAt: new Date(now - 30_001) },
])('nobody is told of a message with %j', (changes) => {
  expect(socketNotification({ ...message, ...changes }, now)).toBeUndefined()
})
