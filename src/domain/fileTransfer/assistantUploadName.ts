import { assistantMedia } from './assistantMedia'

const endingsByType = new Map([
  ['image/jpeg', 'jpg'],
  ['image/jpg', 'jpg'],
  ['image/png', 'png'],
  ['image/gif', 'gif'],
  ['image/webp', 'webp'],
  ['image/bmp', 'bmp'],
  ['image/heic', 'heic'],
  ['image/heif', 'heif'],
  ['video/mp4', 'mp4'],
  ['video/quicktime', 'mov'],
  ['video/x-m4v', 'm4v'],
  ['video/webm', 'webm'],
  ['video/x-msvideo', 'avi'],
  ['video/avi', 'avi'],
  ['video/3gpp', '3gp'],
])

/** How files begin: so many bytes from the start, these letters. */
const beginnings: readonly (readonly [number, string, ending: string])[] = [
  [0, '\xff\xd8\xff', 'jpg'],
  [0, '\x89PNG', 'png'],
  [0, 'GIF8', 'gif'],
  [8, 'WEBP', 'webp'],
  [8, 'AVI ', 'avi'],
  [4, 'ftypqt  ', 'mov'],
  [4, 'ftyphei', 'heic'],
  [4, 'ftyphev', 'heic'],
  [4, 'ftypmif1', 'heic'],
  [4, 'ftypmsf1', 'heic'],
  [4, 'ftypavif', 'avif'],
  [4, 'ftyp3gp', '3gp'],
  [4, 'ftyp', 'mp4'],
  [0, '\x1a\x45\xdf\xa3', 'webm'],
]

/** The name of a photo or video tells the other devices what it is, whatever the album calls it. */
export async function assistantUploadName(file: File): Promise<string> {
  const name = file.name.trim()
  if (assistantMedia(name) !== 'file') return name
  const ending = endingOfType(file.type) ?? (await endingOfContent(file))
  if (!ending) return name
  const dot = name.lastIndexOf('.')
  const stem = dot > 0 ? name.slice(0, dot) : name
  return `${stem || 'media'}.${ending}`
}

const endingOfType = (type: string) =>
  endingsByType.get(type.split(';', 1)[0]!.trim().toLowerCase())

async function endingOfContent(file: File): Promise<string | undefined> {
  const start = new Uint8Array(await file.slice(0, 16).arrayBuffer())
  const letters = String.fromCharCode(...start)
  return beginnings.find(([offset, mark]) => letters.startsWith(mark, offset))?.[2]
}
