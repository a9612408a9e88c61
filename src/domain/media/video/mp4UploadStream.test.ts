import { beforeEach, expect, test, vi } from 'vitest'
import { type Bytes, box, int32, int64 } from '@/testing/mp4'
import { mp4UploadStream } from './mp4UploadStream'

beforeEach(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
})

const stco = (...offsets: number[]) =>
  box('stco', int32(0), int32(offsets.length), offsets.flatMap(int32))
const co64 = (...offsets: number[]) =>
  box('co64', int32(0), int32(offsets.length), offsets.flatMap(int64))
const track = (...tables: Bytes[]) =>
  box('trak', box('tkhd'), box('mdia', box('minf', box('stbl', box('stsd'), ...tables))))

const ftyp = box('ftyp', int32(7))
const free = box('free')
const mdat = box('mdat', [11, 12, 13, 14])
/** The first byte of the pictures in `ftyp`, `free`, `mdat`. */
const DATA = ftyp.length + free.length + 8

const send = async (...boxes: Bytes[]) =>
  new Uint8Array(
    await (await mp4UploadStream(new Blob([new Uint8Array(boxes.flat())]))).arrayBuffer(),
  )

test.each<[string, (shift: number) => Bytes]>([
  ['one track', (shift) => box('moov', track(stco(DATA + shift, DATA + 2 + shift)))],
  ['two tracks', (shift) => box('moov', track(stco(DATA + shift)), track(stco(DATA + 3 + shift)))],
  ['64-bit offsets', (shift) => box('moov', track(co64(DATA + shift)), free)],
])('the description moves to the front, and its offsets with it: %s', async (_, movie) => {
  const { length } = movie(0)
  const sent = await send(ftyp, free, mdat, movie(0))
  expect([...sent]).toEqual([ftyp, free, movie(length), mdat].flat())
})

const movie = box('moov', track(stco(DATA)))
const after = (content: Bytes) => [ftyp, free, mdat, content]
test.each<[string, Bytes[]]>([
  ['description first', [ftyp, movie, mdat]],
  ['something after the description', [ftyp, free, mdat, movie, free]],
  ['an unknown box before the pictures', [ftyp, box('uuid'), mdat, movie]],
  ['a box that is longer than the file', [ftyp, [...int32(99), ...mdat.slice(4)], movie]],
  ['a 64-bit box', [ftyp, [...int32(1), ...mdat.slice(4)], movie]],
  ['an unknown box in the description', after(box('moov', box('meta'), track(stco(DATA))))],
  ['both kinds of offsets', after(box('moov', track(stco(DATA), co64(DATA))))],
  ['an offset before the pictures', after(box('moov', track(stco(DATA - 1))))],
  ['an offset behind the pictures', after(box('moov', track(stco(DATA + 4))))],
  ['no offsets', after(box('moov', track(stco())))],
  [
    'fewer offsets than told',
    after(box('moov', track(box('stco', int32(0), int32(2), int32(DATA))))),
  ],
  ['four bytes', [[0, 0, 0, 8]]],
])('a file with another layout is sent as it is: %s', async (_, boxes) => {
  expect([...(await send(...boxes))]).toEqual(boxes.flat())
})
