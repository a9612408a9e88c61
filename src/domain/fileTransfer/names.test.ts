import { expect, test } from 'vitest'
import { assistantUploadName } from './assistantUploadName'
import { validAssistantName } from './validAssistantName'

test.each([
  ['report.pdf', true],
  ['console.txt', true],
  ['com10', true],
  ['Con.txt', false],
  ['lpt9', false],
  ['a/b.txt', false],
  ['10:30.png', false],
  ['notes.', false],
  ['notes ', false],
  [' ', false],
])('%j can be kept: %s', (name, isValid) => {
  expect(validAssistantName(name)).toBe(isValid)
})

const ftyp = (brand: string) => `\0\0\0\x18ftyp${brand}`

test.each([
  [' cat.JPG ', 'video/mp4', '', 'cat.JPG'],
  ['IMG.0042', 'video/quicktime; x=1', '', 'IMG.mov'],
  ['', '', '\xff\xd8\xff', 'media.jpg'],
  ['clip', '', ftyp('qt  '), 'clip.mov'],
  ['clip', '', ftyp('isom'), 'clip.mp4'],
  ['photo', '', ftyp('heix'), 'photo.heic'],
  ['photo', '', 'RIFF1234WEBP', 'photo.webp'],
  ['notes', '', 'Hello', 'notes'],
])('%j of type %j that begins with %j is sent as %s', async (name, type, start, sent) => {
  const bytes = Uint8Array.from(start, (letter) => letter.charCodeAt(0))
  expect(await assistantUploadName(new File([bytes], name, { type }))).toBe(sent)
})
