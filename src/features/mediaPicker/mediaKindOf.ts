export type MediaKind = 'picture' | 'gif' | 'video'

/** How files of each kind begin: so many bytes from the start, these letters. */
const beginnings: readonly (readonly [number, string, MediaKind])[] = [
  [0, 'GIF87a', 'gif'],
  [0, 'GIF89a', 'gif'],
  [0, '\xff\xd8\xff', 'picture'],
  [0, '\x89PNG', 'picture'],
  [0, 'BM', 'picture'],
  [8, 'WEBP', 'picture'],
  [4, 'ftyphe', 'picture'],
  [4, 'ftypmif', 'picture'],
  [4, 'ftypavi', 'picture'],
  [4, 'ftyp', 'video'],
  [4, 'moov', 'video'],
  [4, 'mdat', 'video'],
  [4, 'wide', 'video'],
  [8, 'AVI ', 'video'],
  [0, '\x1a\x45\xdf\xa3', 'video'],
]

/** What a file really is: its name may say anything. Undefined when it is neither photo nor video. */
export async function mediaKindOf(file: Blob): Promise<MediaKind | undefined> {
  const start = new Uint8Array(await file.slice(0, 16).arrayBuffer())
  const letters = String.fromCharCode(...start)
  return beginnings.find(([offset, mark]) => letters.startsWith(mark, offset))?.[2]
}
