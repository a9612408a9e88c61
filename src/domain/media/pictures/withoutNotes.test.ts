import { expect, test } from 'vitest'
import { type Bytes, letters } from '@/testing/mp4'
import { withoutNotes } from './withoutNotes'

const segment = (marker: number, ...content: Bytes[]): Bytes => {
  const body = content.flat()
  return [0xff, marker, 0, body.length + 2, ...body]
}

/** Turned to the right; the place stands behind. */
const exif = (order: 'II' | 'MM') => {
  const int = (value: number, size: number): Bytes => {
    const bytes = Array.from({ length: size }, (_, index) => (value >>> (8 * index)) & 255)
    return order === 'II' ? bytes : bytes.reverse()
  }
  const entry = [...int(0x0112, 2), ...int(3, 2), ...int(1, 4), ...int(6, 2), 0, 0]
  const directory = [...int(1, 2), ...entry, ...int(0, 4)]
  const header = [...letters(order), ...int(42, 2), ...int(8, 4)]
  return segment(0xe1, letters('Exif\0\0'), header, directory, letters('52.5 N, 13.4 E'))
}

const start: Bytes = [0xff, 0xd8]
const profile = segment(0xe2, letters('ICC_PROFILE\0'))
const pixels: Bytes = [...segment(0xda, [1]), 7, 0xff, 0, 0xff, 0xd0, 8]
const end: Bytes = [0xff, 0xd9]

const clean = async (...parts: Bytes[]) => {
  const picture = new Blob([new Uint8Array(parts.flat())])
  const result = await withoutNotes(picture)
  return { bytes: [...new Uint8Array(await result.arrayBuffer())], isSame: result === picture }
}

test.each(['II', 'MM'] as const)('a photo (%s) keeps its way up, and no place', async (order) => {
  const notes = [segment(0xed, letters('Photoshop')), segment(0xfe, letters('At home'))]
  const film = letters('ftyp 52.5 N')
  const { bytes } = await clean(start, exif(order), ...notes, profile, pixels, end, film)
  const turn = [0, 0, 0, 8, 0, 1, 0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, 6]
  const kept = segment(0xe1, letters('Exif\0\0MM'), [0, 42], turn, [0, 0, 0, 0, 0, 0])
  expect(bytes).toEqual([...start, ...kept, ...profile, ...pixels, ...end])
})

test('what has no notes stays the same file, and so does what is no JPEG', async () => {
  expect(await clean(start, profile, pixels, end)).toMatchObject({ isSame: true })
  expect(await clean(letters('GIF89a'))).toMatchObject({ isSame: true })
})

test('a PNG loses its notes as a whole', async () => {
  const chunk = (name: string, ...content: Bytes[]): Bytes => {
    const body = content.flat()
    return [0, 0, 0, body.length, ...letters(name), ...body, 1, 2, 3, 4]
  }
  const signature: Bytes = [0x89, ...letters('PNG'), 13, 10, 26, 10]
  const picture = [...chunk('IHDR', [1]), ...chunk('IDAT', [2, 3])]
  const notes = [...chunk('eXIf', letters('52.5 N')), ...chunk('iTXt', letters('At home'))]
  const { bytes } = await clean(signature, notes, picture, chunk('IEND'))
  expect(bytes).toEqual([...signature, ...picture, ...chunk('IEND')])
})

/** A directory with the way up and, behind it, one with the latitude: three fractions. */
const notesWithPlace = (latitude: Bytes): Bytes => {
  const entry = (tag: Bytes, type: number, count: number, value: Bytes): Bytes => {
    return [...tag, 0, type, 0, 0, 0, count, ...value]
  }
  const turn = entry([0x01, 0x12], 3, 1, [0, 6, 0, 0])
  const toPlace = entry([0x88, 0x25], 4, 1, [0, 0, 0, 38])
  const place = [0, 1, ...entry([0, 2], 5, 3, [0, 0, 0, 56]), 0, 0, 0, 0]
  const header = [...letters('MM'), 0, 42, 0, 0, 0, 8]
  return [...header, 0, 2, ...turn, ...toPlace, 0, 0, 0, 0, ...place, ...latitude]
}

test.each([
  ['a phone', letters('\0\0\0\x18ftypheic')],
  ['the web', letters('RIFF\0\0\0\0WEBP')],
])('a photo in a format of %s forgets only its place', async (_, start) => {
  const latitude: Bytes = Array.from({ length: 24 }, (_, index) => index + 100)
  const text = (value: string) => letters(`<a exif:GPSLatitude="${value}" b="c"/>`)
  const photo = await clean(start, notesWithPlace(latitude), text('52,30N'), [7])
  const nowhere = [...notesWithPlace(latitude.map(() => 0))].fill(0, 38, 52)
  expect(photo.bytes).toEqual([...start, ...nowhere, ...text('      '), 7])
})

test('a photo that was cut off is sent as far as it goes', async () => {
  const { bytes } = await clean(start, exif('MM').slice(0, 12))
  expect(bytes.slice(0, 4)).toEqual([0xff, 0xd8, 0xff, 0xe1])
})
