import { afterEach, describe, expect, test } from 'vitest'
import { type AppLanguage, AppLanguage as languages } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Message } from '@/domain/chatService/models/Message'
import { kindOfWire } from '@/domain/kinds/messageKinds'
import { keptPreview, previewForMessage } from './chatPreviews'

afterEach(() => setCurrentLanguage(languages.zhCN))

const live = (given: object) =>
  previewForMessage(Message.fromJson({ sender_id: 'ben', ...given }), 'ann')
const serverPreview = (text: string | undefined, wire = 1, account = 'ann') =>
  keptPreview(text, kindOfWire(wire), account)
const text = (text: string, type: number) => live({ type, content: { text } }).text

const started = '{"type":"meeting_started","host_user_id":"ann","meeting_type":"voice"}'

describe('what stands under the name of a conversation', () => {
  const cases: [string, () => string, string, string, string][] = [
    [
      'a photo that the server lists',
      () => serverPreview('', 2, 'ann'),
      '[图片]',
      '[圖片]',
      '[Photo]',
    ],
    [
      'a photo from the cache',
      () => keptPreview('[Photo]', 'image', 'ann'),
      '[图片]',
      '[圖片]',
      '[Photo]',
    ],
    ['a new photo', () => text('Sea', 2), '[图片]', '[圖片]', '[Photo]'],
    [
      'an old recording',
      () => keptPreview('', 'audio', 'ann'),
      '[语音]',
      '[語音]',
      '[Voice message]',
    ],
    [
      'a red packet',
      () => serverPreview('{"id":"7","total_amount":5}', 12, 'ann'),
      '[红包]',
      '[紅包]',
      '[Red packet]',
    ],
    ['a new transfer', () => text('{"amount":5}', 13), '[转账]', '[轉帳]', '[Transfer]'],
    [
      'a call of unknown outcome',
      () => serverPreview(' ', 11, 'ann'),
      '[通话]',
      '[通話]',
      '[Call]',
    ],
    [
      'a call',
      () => serverPreview('视频通话 00:12', 11, 'ann'),
      '视频通话 00:12',
      '視訊通話 00:12',
      'Video call 00:12',
    ],
    [
      'a missed call',
      () => keptPreview('Missed', 'call', 'ann'),
      '未接听',
      '未接聽',
      'Missed call',
    ],
    ['a busy video call', () => text('video: BUSY', 11), '对方忙', '對方忙', 'Busy'],
    [
      'a call that was dropped',
      () => text('canceled 3:05', 11),
      '已取消 3:05',
      '已取消 3:05',
      'Cancelled 3:05',
    ],
    ['a call that says nothing', () => text(' 3:05 ', 11), '3:05', '3:05', '3:05'],
    ['a text', () => serverPreview(' Hi ', 1, 'ann'), 'Hi', 'Hi', 'Hi'],
    ['an unknown kind', () => serverPreview(' Hi ', 7, 'ann'), 'Hi', 'Hi', 'Hi'],
    [
      'a new message without words',
      () => live({ type: 1, content: {} }).text,
      '[消息]',
      '[訊息]',
      '[Message]',
    ],
    [
      'a notice that the server lists as a text',
      () => serverPreview(started, 1, 'ann'),
      '您发起了语音群会议',
      '您發起了語音群會議',
      'You started a voice group meeting',
    ],
    [
      'a new notice',
      () => text('小明 已收款', 99),
      '小明 已收款',
      '小明 已收款',
      '小明 received the transfer',
    ],
    [
      'a secret, from the cache of a user of another language',
      () => keptPreview('[Burn after reading]', 'text', 'ann'),
      '[阅后即焚消息]',
      '[閱後即焚訊息]',
      '[Burn after reading]',
    ],
  ]

  test.each(cases)('%s', (_, preview, zhCN, zhTW, en) => {
    const inLanguage = (language: AppLanguage) => {
      setCurrentLanguage(language)
      return preview()
    }
    expect(Object.values(languages).map(inLanguage)).toEqual([zhCN, zhTW, en])
  })

  test('nothing of a message that burns after reading, but its kind', () => {
    const secret = { type: 2, burn_after_read: true, content: { text: 'secret' } }
    expect(live(secret)).toEqual({ text: '[阅后即焚消息]', type: 'image' })
  })
})
