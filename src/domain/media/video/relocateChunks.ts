import { type Mp4Box, mp4Boxes } from './mp4Boxes'

const HEADER = 8
const MAX_32_BITS = 0xffffffff

interface Container {
  /** Any other box could hold offsets that nobody here knows of. */
  allowed: readonly string[]
  /** One of these must be there, and only once; a film may have several tracks. */
  required: readonly string[]
}

const containers: Record<string, Container> = {
  moov: { allowed: ['mvhd', 'trak', 'udta'], required: ['trak'] },
  trak: { allowed: ['tkhd', 'edts', 'mdia', 'udta', 'tref'], required: ['mdia'] },
  mdia: { allowed: ['mdhd', 'hdlr', 'minf', 'elng'], required: ['minf'] },
  minf: { allowed: ['vmhd', 'smhd', 'dinf', 'stbl', 'hdlr'], required: ['stbl'] },
  stbl: {
    allowed: [
      ...['stsd', 'stts', 'ctts', 'stss', 'stsc', 'stsz', 'stz2', 'sdtp', 'sgpd', 'sbgp'],
      ...['stco', 'co64'],
    ],
    required: ['stco', 'co64'],
  },
}

interface Movie {
  view: DataView
  /** Where the media data lies in the file. */
  data: { start: number; end: number }
}

/**
 * Moves every chunk offset of a `moov` box by the size of that box, in place. Throws when anything in
 * it is not understood; its bytes are of no use then.
 */
export function relocateChunks(view: DataView, data: Movie['data']): void {
  visit({ type: 'moov', start: 0, body: HEADER, end: view.byteLength }, { view, data })
}

function visit(parent: Mp4Box, movie: Movie): void {
  const container = containers[parent.type]
  if (!container) return
  let found = 0
  for (const box of boxesIn(parent, movie.view)) {
    if (box.type === 'free') continue
    demand(container.allowed.includes(box.type))
    if (box.type === 'stco') shiftOffsets(box, movie, 4)
    else if (box.type === 'co64') shiftOffsets(box, movie, 8)
    else visit(box, movie)
    if (container.required.includes(box.type)) found++
  }
  demand(found === 1 || (found > 1 && parent.type === 'moov'))
}

/** All of them, without a gap and with sizes of 32 bits. */
function boxesIn(parent: Mp4Box, view: DataView): Mp4Box[] {
  const boxes = [...mp4Boxes(view, parent)]
  demand((boxes.at(-1)?.end ?? parent.body) === parent.end)
  demand(boxes.every(({ start }) => view.getUint32(start) >= HEADER))
  return boxes
}

function shiftOffsets({ start, end }: Mp4Box, { view, data }: Movie, width: 4 | 8): void {
  const first = start + 16
  demand(end > first && view.getUint32(start + HEADER) === 0)
  demand(first + view.getUint32(start + 12) * width === end)
  for (let position = first; position < end; position += width) {
    const offset = width === 4 ? view.getUint32(position) : Number(view.getBigUint64(position))
    demand(offset >= data.start && offset < data.end)
    const moved = offset + view.byteLength
    demand(width === 8 || moved <= MAX_32_BITS)
    if (width === 4) view.setUint32(position, moved)
    else view.setBigUint64(position, BigInt(moved))
  }
}

function demand(fits: boolean): asserts fits {
  if (!fits) throw new Error('Unknown layout of the video')
}
