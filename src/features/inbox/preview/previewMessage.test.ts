import { expect, test } from 'vitest'
import type { JsonObject } from '@/core/utils/json'
import { Message } from '@/domain/chatService/models/Message'
import { previewMessage } from './previewMessage'

const secret = { text: 'The code is 4711' }

test.each<[string, JsonObject, object]>([
  ['words', { content: { text: 'Hi' } }, { look: 'text', text: 'Hi' }],
  ['a picture', { type: 2, content: {} }, { look: 'text', text: '[媒体消息]' }],
  ['one emoji', { content: { text: ' 😂 ' } }, { look: 'emoji', text: '😂' }],
  ['a sticker', { type: 8, content: { text: '🦊' } }, { look: 'emoji', text: '🦊' }],
  [
    'a sticker with a name',
    { type: 8, content: { emoji_name: '🎉' } },
    { look: 'emoji', text: '🎉' },
  ],
  [
    'a locked message',
    { content: secret, burn_after_read: true },
    { look: 'text', text: '[阅后即焚消息]' },
  ],
  [
    'a recalled message',
    { content: secret, is_revoked: true },
    { look: 'notice', text: '对方撤回了一条消息' },
  ],
  [
    'a red packet',
    { type: 12, content: { text: '{"amount":5}' } },
    { look: 'text', text: '[红包]' },
  ],
  [
    'a notice that this version does not know',
    { type: 99, content: { text: '{"type":"new_thing"}' } },
    { look: 'notice', text: '[系统消息]' },
  ],
])('whoever looks in sees of %s', (_, json, expected) => {
  const message = Message.fromJson({ msg_id: 'm', sender_id: 'ben', ...json })
  expect(previewMessage(message, 'ann', 'private')).toMatchObject({ isMine: false, ...expected })
})
