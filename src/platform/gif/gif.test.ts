import { expect, test } from 'vitest'
import { type TinyFrame, tinyGif, tinyRows } from '@/testing/tinyGif'
import { GifScreen } from './GifScreen'
import { readGif } from './readGif'

const red = { rows: ['r'] }
const bytesBefore = tinyGif(red).indexOf(0x21)
const plain = tinyGif({ ...red, delay: 7 })
/** A GIF whose frame control, or what stands at its place, is changed. */
const changed = (at: number, value: number) => plain.with(bytesBefore + at, value)
/** One frame and its control, without the bytes around them. */
const frame = [...plain.subarray(bytesBefore, -1)]
const gifOf = (blocks: readonly number[]) =>
  Uint8Array.from([...plain.subarray(0, bytesBefore), ...blocks])

test.each<[string, Uint8Array, readonly number[]]>([
  [
    'times that no screen can keep',
    tinyGif({ ...red, delay: 0 }, { ...red, delay: 1 }, { ...red, delay: 2 }),
    [100, 200, 220],
  ],
  ['a second frame that names no time', gifOf([...frame, ...frame.slice(8)]), [70, 170]],
  ['zeros between the blocks, and no end', gifOf([0, ...frame, 0, 0]), [70]],
  ['a comment', gifOf([0x21, 0xfe, 2, 65, 66, 1, 67, 0, ...frame]), [70]],
])('reads %s', (_, bytes, ends) => {
  expect(readGif(bytes).frameEnds).toEqual(ends)
})

test.each([
  ['another kind of file', plain.with(4, 0x38)],
  ['nothing but a header', plain.subarray(0, 6)],
  ['no frames', gifOf([0x3b])],
  ['a frame that is cut off', plain.subarray(0, -3)],
  ['a frame control of another length', changed(2, 5)],
  ['a frame control without an end', changed(7, 1)],
  ['an unknown block', gifOf([0x40, ...frame])],
  ['an endless row of frames', gifOf(Array(10_001).fill(frame).flat())],
  ['a picture without width', plain.with(6, 0)],
  ['a picture that no memory can hold', plain.with(7, 255).with(9, 255)],
])('refuses %s', (_, bytes) => {
  expect(() => readGif(bytes)).toThrow('Invalid or unsupported GIF')
})

test.each<[string, readonly TinyFrame[], string[][]]>([
  [
    'stays or is cleared or taken back',
    [
      { rows: ['rrr', 'rrr'], disposal: 1 },
      { rows: ['g.'], x: 1, disposal: 3 },
      { rows: ['b'], y: 1, disposal: 2 },
      { rows: ['.'] },
    ],
    [
      ['rrr', 'rrr'],
      ['rgr', 'rrr'],
      ['rrr', 'brr'],
      ['rrr', '.rr'],
    ],
  ],
  [
    'ends at the edge of the picture',
    [{ rows: ['rr', 'rr'] }, { rows: ['gg', 'gg'], x: 1, y: 1, disposal: 2 }, { rows: ['.'] }],
    [
      ['rr', 'rr'],
      ['rr', 'rg'],
      ['rr', 'r.'],
    ],
  ],
  [
    'is covered by the next',
    [
      { rows: ['r.'], disposal: 3 },
      { rows: ['gg'], disposal: 3 },
      { rows: ['bb'] },
      { rows: ['.r'] },
    ],
    [['r.'], ['gg'], ['bb'], ['br']],
  ],
])('what a frame has drawn %s', (_, frames, pictures) => {
  const gif = readGif(tinyGif(...frames))
  const screen = new GifScreen(gif)
  const shown = (index: number, on = screen) => {
    for (const _ of on.show(index));
    return tinyRows(on.bytes, gif.width)
  }
  expect(pictures.map((_, index) => shown(index))).toEqual(pictures)
  expect(shown(1)).toEqual(pictures[1])
  expect(pictures.map((_, index) => shown(index, new GifScreen(gif)))).toEqual(pictures)
})

test('others get their turn on the long way to a late frame', () => {
  const dots = Array.from({ length: 500 }, (): TinyFrame => ({ rows: ['r.'] }))
  const screen = new GifScreen(readGif(tinyGif(...dots)))
  expect([...screen.show(499)]).toHaveLength(500)
  expect([...screen.show(499)]).toHaveLength(0)
})

const inOrder =
  'R0lGODdhEAAQAIEAAAAAAP8AAAD/AAAA/ywAAAAAEAAQAAAIeAABBBBIcKDBggMAJBxwMEAAAQ8DDBAwUaHBhxQFWMQ4gCEAiB0BCJQ4suNAARpLMmQokaXJlg4rfoQIMyXKmBNpJqToUOROhjR9fgQqMWJQgwsVQlxqtOnRkUwnSk0KVaLGhCWvOkRp8mNLkCxRigTrEKdZmC0DAgA7'
const interlaced =
  'R0lGODdhEAAQAIEAAAAAAP8AAAD/AAAA/ywAAAAAEAAQAEAIdQABBBBIcKDBggAEDAggIMBAAAMSLmwoMMCAhQkFAKh4cWDEig0HaPzoUOFIgwxNQmS4UUBDixNbNpzJsCbNmzBLakyY0yLElQVtWkzZkefFjQ479lTKFKbLpBIdbuxI86DPiBhR0hTJ9eJJohhDLlw6lumAgAA7'

test.each([
  ['in order', inOrder],
  ['in four passes', interlaced],
])('unpacks a picture whose rows are stored %s', (_, base64) => {
  const screen = new GifScreen(readGif(new Uint8Array(Buffer.from(base64, 'base64'))))
  for (const _ of screen.show(0));
  const colorAt = (x: number, y: number) =>
    '.rgb'[(x * x + 3 * y + Math.trunc((x * y) / 5)) % 4] ?? ''
  const rows = Array.from({ length: 16 }, (_, y) =>
    Array.from({ length: 16 }, (_, x) => colorAt(x, y)).join(''),
  )
  expect(tinyRows(screen.bytes, 16)).toEqual(rows)
})

test('codes that lead to themselves end the frame, not the client', () => {
  const codes = [128, 1, 140, ...Array(8).fill(2), 140, 140, 3, 140, 129]
  const image = [0x2c, 0, 0, 0, 0, 1, 0, 1, 0, 0, 7, codes.length, ...codes, 0]
  const screen = new GifScreen(readGif(gifOf(image)))
  for (const _ of screen.show(0));
  expect(tinyRows(screen.bytes, 1)).toEqual(['r'])
})
