import { afterEach, describe, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'
import { ApiClient } from '@/domain/api/ApiClient'
import { MessageReader } from '@/domain/chatService/MessageReader'
import { Message } from '@/domain/chatService/models/Message'
import type { E2EEService } from '@/domain/e2ee/E2EEService'
import { fakeHttp } from '@/testing/fakeHttp'
import { messageRow } from '@/testing/messageRow'
import { fromApiMessage } from './fromApiMessage'
import { fromMessageModel } from './fromMessageModel'
import { copyWith, type MessageItem } from './MessageItem'
import { toMessageModel } from './toMessageModel'

const received = (json: object) => fromApiMessage(Message.fromJson(json), 'ann')

describe('a message from the server', () => {
  afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

  const media = (mime_type: string) => ({ media: { url: '/uploads/images/a', mime_type } })
  const location = { latitude: 1, longitude: '2.5', address: 'Pier 3' }

  test.each<[string, number, object, Partial<MessageItem>]>([
    ['a picture', 2, { text: 'sea', ...media('image/png') }, { type: 'image', content: 'sea' }],
    ['a GIF has no thumbnail', 2, media('IMAGE/GIF; x=1'), { type: 'gif', thumbnail: undefined }],
    [
      'a voice note reads as its transcript',
      4,
      { text: 'x', voice: { url: '/uploads/voices/a', duration: 900 } },
      { type: 'voice', content: '', duration: 900 },
    ],
    [
      'a place without a title shows its address',
      6,
      { location },
      { content: 'Pier 3', longitude: 2.5 },
    ],
    ['a nameless place', 6, { location: { latitude: 1, longitude: 2 } }, { content: 'Location' }],
    ['a kind from the future is a text', 14, { text: 'hi' }, { type: 'text', content: 'hi' }],
    ['a broken payload is a text', 1, { text: '{"total_amount"' }, { type: 'text' }],
    ['an amount alone is a text', 1, { text: '{"amount":5}' }, { type: 'text' }],
    [
      'a text that looks like a transfer waits for the wallet’s word',
      1,
      { text: '{"receiver_id":1,"amount":5}' },
      { type: 'transfer', isWalletUnconfirmed: true },
    ],
    [
      'a real red packet does not',
      12,
      { text: '{"id":1,"total_amount":5}' },
      { type: 'redPacket' },
    ],
  ])('%s', (_, type, content, expected) => {
    setCurrentLanguage(AppLanguage.en)
    const row = received({ msg_id: 'm', type, content })
    expect(row).toMatchObject(expected)
    expect(row.isWalletUnconfirmed).toBe(expected.isWalletUnconfirmed)
  })

  test.each([
    [0, 'sent', false],
    [2, 'delivered', false],
    [5, 'read', true],
  ])('status %i is %s', (status, expected, isRead) => {
    expect(received({ status })).toMatchObject({ status: expected, isRead })
  })
})

test('the device remembers what a row shows', () => {
  const rows = [
    received({
      ...{ msg_id: 'a', chat_id: 'c', seq: 4, sender_id: 'ann', sender_name: 'Ann', type: 6 },
      content: { location: { latitude: 1.5, longitude: 2, title: 'Pier' } },
      reactions: [
        { emoji: '👍', user_id: 'ben', user_name: 'Ben', created_at: '2026-01-01T10:00:00Z' },
      ],
      edited_at: '2026-01-02T10:00:00Z',
      is_edited: true,
    }),
    received({ msg_id: 'b', content: { text: '{"red_packet_id":5}' } }),
    messageRow({ type: 'location', isDeleted: true, content: 'This message was revoked' }),
  ]
  expect(rows.map((row) => fromMessageModel(toMessageModel(row)))).toEqual(rows)
})

describe('a message that this device cannot open any more', () => {
  const media = { url: '/uploads/images/a.jpg', width: 3, height: 2, size: 5 }
  const note = '[加密消息]'
  const envelope = { msg_id: 'm', chat_id: 'c', seq: 4, sender_id: 'ben', sender_name: 'Ben' }
  const created_at = '2026-01-01T10:00:00Z'
  const edited_at = '2026-01-02T10:00:00Z'
  const closed = { ...envelope, created_at, type: 1, e2ee: { ciphertext: 'lost' } }
  const encryption = { decryptPayload: async () => undefined } as unknown as E2EEService

  async function readAgain(known: MessageItem, json: JsonObject): Promise<MessageItem> {
    const api = new ApiClient(fakeHttp(() => ({})).http)
    const reader = new MessageReader(encryption, api, async () => toMessageModel(known))
    return fromApiMessage((await reader.read(json))!, 'ann')
  }

  test.each<[string, object]>([
    ['text', { type: 1, content: { text: 'Hi' }, reply_to: { msg_id: 'q', content: 'Who?' } }],
    ['picture', { type: 2, content: { text: 'sea', media: { ...media, thumbnail: '/t.jpg' } } }],
    ['GIF', { type: 2, content: { media: { ...media, mime_type: 'image/gif' } } }],
    ['video', { type: 3, content: { media: { ...media, duration: 900 } } }],
    ['voice note', { type: 4, content: { voice: { url: '/v', duration: 9, transcript: 'Yes' } } }],
    ['file', { type: 5, content: { file: { url: '/f', name: 'a.pdf', size: 7 } } }],
    ['place', { type: 6, content: { location: { latitude: 1, longitude: 2, title: 'Pier' } } }],
    ['card', { type: 10, content: { contact: { user_id: 'u', nickname: 'Cat' } } }],
  ])('shows the %s that it remembers', async (_, words) => {
    const known = received({ ...envelope, created_at, ...words })
    const again = await readAgain(known, { ...closed, status: 3 })
    expect(again).toEqual({ ...known, status: 'read', isRead: true })
  })

  test.each<[string, Partial<MessageItem>, JsonObject, string]>([
    ['was edited since', {}, { edited_at }, note],
    ['was edited, nobody knows when', {}, { edited_at: '' }, note],
    ['was edited before', { editedAt: new Date(edited_at) }, { edited_at }, 'Hi'],
    ['was closed before', { isClosed: true }, {}, note],
    ['stands in another conversation', { chatId: 'd' }, {}, note],
    ['is only a note of an earlier version', { content: '[Encrypted photo]' }, {}, note],
  ])('and that %s', async (_, changes, json, content) => {
    const known = { ...received({ ...envelope, content: { text: 'Hi' } }), ...changes }
    const again = await readAgain(known, { ...closed, ...json })
    expect(again).toMatchObject({ content, isClosed: content === note })
  })
})

test('what cannot be read in a remembered row is left out', () => {
  const model = toMessageModel(messageRow({ type: 'location' }))
  Object.assign(model, {
    reactions: '[{"emoji":1}]',
    content: '{"latitude":"1.5","longitude":null}',
  })
  expect(fromMessageModel(model)).toMatchObject({ reactions: [], latitude: 1.5, content: '位置' })
  expect(fromMessageModel(model).longitude).toBeUndefined()
})

test('a change keeps what it does not name, and forgets how the last attempt went', () => {
  const failed = messageRow({
    status: 'failed',
    mediaUrl: '/local/1/a.mp4',
    uploadProgress: 0.5,
    failure: 'Too large',
    burnCountdownSeconds: 3,
  })
  const again = copyWith(failed, { status: 'sending', mediaUrl: undefined })
  expect(again).toMatchObject({ mediaUrl: '/local/1/a.mp4', burnCountdownSeconds: 3 })
  expect([again.uploadProgress, again.failure]).toEqual([undefined, undefined])
  expect(copyWith(failed, { burnCountdownSeconds: null }).burnCountdownSeconds).toBeUndefined()
  expect(copyWith(failed, { isRead: true }).failure).toBe('Too large')
})
