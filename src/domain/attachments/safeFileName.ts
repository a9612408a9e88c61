/** No system takes these, and the last ones turn the text around: "exe.txt" would hide a program. */
const forbidden = /[<>:"|?*\p{Cc}\u202a-\u202e\u2066-\u2069]/gu
/** Windows means devices by them, with and without an extension. */
const devices = /^(?:con|prn|aux|nul|com\d|lpt\d)(?:\s*\.|$)/i

/** More bytes no system keeps. */
const MOST_BYTES = 250
/** What is longer tells no kind of file. */
const LONGEST_ENDING = 20

/** A name from elsewhere as any system can keep it: no folders, and nothing that hides what it is. */
export function safeFileName(name: string): string {
  const bare = name.split(/[/\\]/).at(-1)!.replace(forbidden, '_').trim()
  const kept = bare.replace(/[.\s]+$/, '') || 'file'
  return shortened(devices.test(kept) ? `_${kept}` : kept)
}

/** Its beginning, and the ending that tells the kind. */
function shortened(name: string): string {
  const dot = name.lastIndexOf('.')
  const ending = dot > 0 && name.length - dot <= LONGEST_ENDING ? name.slice(dot) : ''
  const stem = name.slice(0, name.length - ending.length)
  const room = new Uint8Array(MOST_BYTES - new TextEncoder().encode(ending).length)
  const { read } = new TextEncoder().encodeInto(stem, room)
  return stem.slice(0, read) + ending
}
