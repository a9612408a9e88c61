import { expect, test } from 'vitest'
import { gifDisplayCaption, isCountdownGif, isGifSource } from '@/domain/media/chatGif'
import { remoteVideoAsset, videoMime } from '@/domain/media/videoAssets'
import { ChatCountdown } from './ChatCountdown'
import { isLocalChatMedia } from './outbox/isLocalChatMedia'

test.each([
  ['/local/1/a.jpg', true],
  ['C:\\clips\\a.mp4', true],
  ['//host/a.jpg', false],
  ['/uploads/images/a.jpg', false],
  ['https://example.org/a.jpg', false],
])('%s on this device: %s', (source, expected) => expect(isLocalChatMedia(source)).toBe(expected))

test.each([
  ['https://example.org/A.GIF?w=480', true],
  ['data:image/gif;base64,R0', true],
  ['data:image/png;base64,R0', false],
  ['/local/1/gif', false],
])('%s is a GIF: %s', (source, expected) => expect(isGifSource(source)).toBe(expected))

test.each([
  ['[同步倒计时 GIF]', true, ''],
  ['[同步倒计时 GIF]\nGo!', true, 'Go!'],
  ['[同步倒计时 GIF]Go!', false, '[同步倒计时 GIF]Go!'],
])('with the caption %j a GIF plays once: %s', (caption, playsOnce, shown) => {
  expect([isCountdownGif(caption), gifDisplayCaption(caption)]).toEqual([playsOnce, shown])
})

const countdown = (seconds: string, color: string, title: string) =>
  ChatCountdown.tryParse(`[倒计时 · ${seconds}秒 · ${color}] ${title}`)

test('a countdown is read only in its exact form', () => {
  expect(countdown('60', '红金', '开会')).toEqual({ title: '开会', seconds: 60, color: 'red' })
  expect(countdown('86400', '蓝色', '👨‍👩‍👧‍👦'.repeat(30))?.color).toBe('blue')
  expect([
    countdown('86401', '红金', 'a'),
    countdown('060', '红金', 'a'),
    countdown('60', '黑色', 'a'),
    countdown('60', '红金', 'a '),
    countdown('60', '红金', 'a\u202eb'),
    countdown('60', '红金', 'a'.repeat(31)),
  ]).toEqual(Array(6).fill(undefined))
})

test('only what others can reach counts as an uploaded video', () => {
  expect(remoteVideoAsset('/local/1/a.mp4')).toBeUndefined()
  expect(remoteVideoAsset('blob:https://example.org/1')).toBeUndefined()
  expect(remoteVideoAsset('https://example.org/a.mp4')).toBe('https://example.org/a.mp4')
  expect(remoteVideoAsset('/uploads/videos/a.mp4')).toMatch(/\/uploads\/videos\/a\.mp4$/)
  expect([videoMime('a.MOV?x=.mp4'), videoMime('a.constructor')]).toEqual([
    'video/quicktime',
    'application/octet-stream',
  ])
})
