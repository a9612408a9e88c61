import { expect, test } from 'vitest'
import { freshForegroundPush } from './freshForegroundPush'
import { socketNotification } from './socketNotification'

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

const request = {
  recipient_uuid: 'ann',
  chat_id: 'c',
  chat_type: 'group',
  message_id: 'm',
  body: 'Hi',
  silent: true,
} as const
const situation = {
  now,
  createdAt: new Date(now - 30_000),
  isEnabled: true,
  isMuted: false,
  usesSystemAlerts: false,
}

test.each([
  [{}, true],
  [{ isMuted: true }, false],
  [{ usesSystemAlerts: true }, false],
  [{ isEnabled: false }, false],
  [{ createdAt: new Date(now - 30_001) }, false],
])('a live message with %j is told of: %s', (changes, told) => {
  const notification = socketNotification(request, { ...situation, ...changes })
  expect(notification).toBe(told ? request : undefined)
})
