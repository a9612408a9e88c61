/** How the notes of cameras begin, in either order of their bytes. */
const beginnings = ['II*\0\b\0\0\0', 'MM\0*\0\0\0\b']
const FIRST_DIRECTORY = 8
const PLACE = 0x8825
const ENTRY = 12
const SPACE = 0x20
/** Bytes that one value takes, by its type. */
const sizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

/** Wipes out where a photo was taken. All else stays where it is, so the format need not be known. */
export function wipePlace(photo: Uint8Array): void {
  const letters = new TextDecoder('latin1').decode(photo)
  for (const beginning of beginnings) {
    let start = letters.indexOf(beginning)
    while (start >= 0) {
      wipeNotes(photo.subarray(start), beginning.startsWith('I'))
      start = letters.indexOf(beginning, start + 1)
    }
  }
  // Editors write it down once more, as text.
  for (const { 0: note, 1: value = '', index } of letters.matchAll(
    /exif:GPS\w+(?:="|>)([^"<]+)/g,
  )) {
    const end = index + note.length
    photo.fill(SPACE, end - value.length, end)
  }
}

function wipeNotes(notes: Uint8Array, isLittle: boolean): void {
  const view = new DataView(notes.buffer, notes.byteOffset, notes.length)
  const short = (at: number) => view.getUint16(at, isLittle)
  const long = (at: number) => view.getUint32(at, isLittle)
  const entriesOf = (directory: number) =>
    Array.from({ length: short(directory) }, (_, index) => directory + 2 + ENTRY * index)
  try {
    const place = entriesOf(FIRST_DIRECTORY).find((entry) => short(entry) === PLACE)
    if (place === undefined) return
    const directory = long(place + 8)
    const entries = entriesOf(directory)
    for (const entry of entries) {
      const size = (sizes[short(entry + 2)] ?? 0) * long(entry + 4)
      const value = long(entry + 8)
      if (size > 4) notes.fill(0, value, value + size)
    }
    notes.fill(0, directory, directory + 2 + ENTRY * entries.length)
  } catch {
    // Cut off, or pointing nowhere.
  }
}
