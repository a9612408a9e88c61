/** No system takes these, and the last ones turn the text around: "exe.txt" would hide a program. */
const forbidden = /[<>:"|?*\p{Cc}\u202a-\u202e\u2066-\u2069]/gu
/** Windows means devices by them, with and without an extension. */
const devices = /^(?:con|prn|aux|nul|com\d|lpt\d)(?:\s*\.|$)/i

/** A name from elsewhere as any system can keep it: no folders, and nothing that hides what it is. */
export function safeFileName(name: string): string {
  const bare = name.split(/[/\\]/).at(-1)!.replace(forbidden, '_').trim()
  const kept = bare.replace(/[.\s]+$/, '') || 'file'
  return devices.test(kept) ? `_${kept}` : kept
}
