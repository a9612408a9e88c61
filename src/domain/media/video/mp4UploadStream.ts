import { relocateChunks } from './relocateChunks'

const HEADER = 8
const MAX_BOXES = 16
const MAX_MOVIE_BYTES = 4 * 1024 * 1024

interface Box {
  type: string
  start: number
  end: number
}

interface Layout {
  media: Box
  movie: Box
}

/**
 * The same video with its description in front of the pictures, so that it plays while it still
 * loads. Any file that is not laid out as cameras do it is sent as it is.
 */
export async function mp4UploadStream(file: Blob): Promise<Blob> {
  try {
    const layout = await findMovieAtEnd(file)
    return layout ? await withMovieFirst(file, layout) : file
  } catch (error) {
    console.debug('[Upload] Video left as it is:', error)
    return file
  }
}

/** `ftyp`, fillers, `mdat`, and `moov` as the last box. */
async function findMovieAtEnd(file: Blob): Promise<Layout | undefined> {
  let media: Box | undefined
  let position = 0
  for (let count = 0; count < MAX_BOXES; count++) {
    const box = await readBox(file, position)
    if (!box || (position === 0) !== (box.type === 'ftyp')) return undefined
    if (media) return box.type === 'moov' && fits(box, file) ? { media, movie: box } : undefined
    if (box.type === 'mdat') media = box
    else if (!['ftyp', 'free', 'wide'].includes(box.type)) return undefined
    position = box.end
  }
  return undefined
}

const fits = ({ start, end }: Box, file: Blob) =>
  end === file.size && end - start <= MAX_MOVIE_BYTES

async function readBox(file: Blob, start: number): Promise<Box | undefined> {
  if (start + HEADER > file.size) return undefined
  const header = new DataView(await file.slice(start, start + HEADER).arrayBuffer())
  const size = header.getUint32(0)
  const end = start + size
  // 0 and 1 announce sizes of another form.
  if (size < HEADER || end > file.size) return undefined
  return { type: new TextDecoder('latin1').decode(header.buffer.slice(4)), start, end }
}

async function withMovieFirst(file: Blob, { media, movie }: Layout): Promise<Blob> {
  const bytes = await file.slice(movie.start, movie.end).arrayBuffer()
  relocateChunks(new DataView(bytes), { start: media.start + HEADER, end: movie.start })
  const parts = [file.slice(0, media.start), bytes, file.slice(media.start, movie.start)]
  return new Blob(parts, { type: file.type })
}
