import { wipePlace } from './wipePlace'

/** Data that says how the picture is to be drawn; all else in such segments is somebody's notes. */
const ICC_PROFILE = 'ICC_PROFILE'
const EXIF = 'Exif'

interface Segment {
  readonly marker: number
  readonly start: number
  readonly end: number
}

/**
 * A photo without what cameras and editors note in it: above all the place. Its pixels stay as they
 * are, and so does the way up. Other files come back untouched.
 */
export async function withoutNotes(picture: Blob): Promise<Blob> {
  const bytes = new Uint8Array(await picture.arrayBuffer())
  const parts = partsToKeep(bytes)
  if (!parts) return picture
  const clean = new Blob(parts, { type: picture.type })
  return clean.size === picture.size && !isBoxed(bytes) ? picture : clean
}

type Parts = Uint8Array<ArrayBuffer>[]

function partsToKeep(bytes: Uint8Array<ArrayBuffer>): Parts | undefined {
  if (bytes[0] === 0xff && bytes[1] === 0xd8) return partsOfJpeg(bytes)
  if (lettersAt(bytes, 1, 3) === 'PNG') return partsOfPng(bytes)
  if (!isBoxed(bytes)) return undefined
  wipePlace(bytes)
  return [bytes]
}

const lettersAt = (bytes: Uint8Array, start: number, length: number) =>
  String.fromCharCode(...bytes.subarray(start, start + length))

/** WebP, and the formats in which phones keep their photos: their parts tell of each other's places. */
const isBoxed = (bytes: Uint8Array) =>
  lettersAt(bytes, 8, 4) === 'WEBP' || lettersAt(bytes, 4, 4) === 'ftyp'

const notesOfPng = ['eXIf', 'iTXt', 'tEXt', 'zTXt']

function partsOfPng(bytes: Uint8Array<ArrayBuffer>): Parts {
  const view = new DataView(bytes.buffer)
  const parts = [bytes.subarray(0, 8)]
  let start = 8
  while (start + 8 <= bytes.length) {
    const end = start + 12 + view.getUint32(start)
    if (!notesOfPng.includes(lettersAt(bytes, start + 4, 4))) parts.push(bytes.subarray(start, end))
    start = end
  }
  return parts
}

function partsOfJpeg(bytes: Uint8Array<ArrayBuffer>): Parts {
  const parts = [bytes.subarray(0, 2)]
  for (const segment of segmentsOf(bytes)) {
    const content = bytes.subarray(segment.start, segment.end)
    if (isPicture(segment.marker, content)) parts.push(content)
    else if (startsWith(content, EXIF)) parts.push(onlyTheTurn(content))
  }
  return parts
}

/** Up to the end of the picture: phones put videos and more pictures behind it. */
function* segmentsOf(bytes: Uint8Array): Generator<Segment> {
  let start = 2
  while (start + 4 <= bytes.length) {
    const marker = bytes[start + 1]!
    if (marker === END) break
    const length = (bytes[start + 2]! << 8) | bytes[start + 3]!
    const isScan = marker === SCAN
    const end = isScan ? endOfPixels(bytes, start + 2 + length) : start + 2 + length
    yield { marker, start, end }
    start = end
  }
  yield { marker: END, start, end: start + 2 }
}

const SCAN = 0xda
const END = 0xd9

/** Among the pixels 0xFF is followed by a zero or by the number of a restart. */
function endOfPixels(bytes: Uint8Array, start: number): number {
  let at = start
  while (at < bytes.length) {
    at = bytes.indexOf(0xff, at)
    if (at < 0) return bytes.length
    const next = bytes[at + 1] ?? 0
    if (next !== 0 && next !== 0xff && (next < 0xd0 || next > 0xd7)) return at
    at++
  }
  return bytes.length
}

function isPicture(marker: number, content: Uint8Array): boolean {
  const isComment = marker === 0xfe
  const isApplication = marker >= 0xe0 && marker <= 0xef
  if (!isApplication) return !isComment
  const isFormat = marker === 0xe0 || marker === 0xee
  return isFormat || startsWith(content, ICC_PROFILE)
}

/** Behind the marker and the length of a segment stands whose it is. */
const startsWith = (content: Uint8Array, name: string) =>
  lettersAt(content, 4, name.length) === name

/** The same segment with nothing in it but which side of the picture is up. */
function onlyTheTurn(content: Uint8Array): Uint8Array<ArrayBuffer> {
  const turn = turnOf(content)
  const header = [0xff, 0xe1, 0, 34, 0x45, 0x78, 0x69, 0x66, 0, 0]
  const directory = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1]
  const entry = [0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, turn, 0, 0, 0, 0, 0, 0]
  return new Uint8Array([...header, ...directory, ...entry])
}

const UPRIGHT = 1
const TIFF = 10

function turnOf(content: Uint8Array): number {
  const view = new DataView(content.buffer, content.byteOffset + TIFF, content.length - TIFF)
  try {
    const isLittle = view.getUint16(0) === 0x4949
    const directory = view.getUint32(4, isLittle)
    const count = view.getUint16(directory, isLittle)
    for (let index = 0; index < count; index++) {
      const entry = directory + 2 + 12 * index
      if (view.getUint16(entry, isLittle) === 0x0112) return view.getUint16(entry + 8, isLittle)
    }
  } catch {
    // Cut off, or pointing nowhere.
  }
  return UPRIGHT
}
