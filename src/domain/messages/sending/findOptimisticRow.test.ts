import { expect, test } from 'vitest'
import { Message } from '@/domain/chatService/models/Message'
import { messageRow } from '@/testing/messageRow'
import type { MessageItem } from '../MessageItem'
import { findOptimisticRow } from './findOptimisticRow'

const now = Date.now()
const secondsAgo = (seconds: number) => new Date(now - seconds * 1000)
const video = 'https://example.org/uploads/videos/a.mp4'
const wallet = '{"id":7}'

test.each<[string, boolean, Partial<MessageItem>, object]>([
  ['the same text', true, { createdAt: secondsAgo(3) }, { type: 1 }],
  ['a text of long ago', false, { createdAt: secondsAgo(20) }, { type: 1 }],
  ['a text whose clocks differ', false, { createdAt: secondsAgo(8) }, { type: 1 }],
  ['a text that failed', false, { status: 'failed' }, { type: 1 }],
  ['another text', false, { content: 'Bye' }, { type: 1 }],
  ['a voice note that failed', true, { type: 'voice', status: 'failed' }, { type: 4 }],
  ['a place', false, { type: 'location' }, { type: 6 }],
  ['a picture', false, { type: 'image' }, { type: 2 }],
  [
    'the same video',
    true,
    { type: 'video', mediaUrl: video },
    { type: 3, content: { media: { url: video } } },
  ],
  [
    'a video that still lies on this device',
    false,
    { type: 'video', mediaUrl: '/local/1/a.mp4' },
    { type: 3, content: { media: { url: video } } },
  ],
  [
    'the same red packet, however old',
    true,
    { type: 'redPacket', status: 'sent', content: wallet, createdAt: secondsAgo(900) },
    { type: 12, content: { text: wallet } },
  ],
])('%s: %s', (_, isFound, given, json) => {
  const row = messageRow({ content: 'Hi', createdAt: new Date(now), ...given })
  const echo = { sender_id: 'ann', content: { text: 'Hi' }, ...json }
  const message = Message.fromJson({ ...echo, created_at: new Date(now).toISOString() })
  expect(findOptimisticRow([row], message)).toBe(isFound ? row : undefined)
})
