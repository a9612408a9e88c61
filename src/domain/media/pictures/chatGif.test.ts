import { expect, test } from 'vitest'
import { gifDisplayCaption, isCountdownGif, isGifSource } from './chatGif'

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
