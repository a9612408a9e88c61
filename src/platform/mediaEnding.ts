const endings = new Map([
  ['image/png', 'png'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
  ['image/heic', 'heic'],
  ['image/bmp', 'bmp'],
  ['video/quicktime', 'mov'],
  ['video/x-m4v', 'm4v'],
  ['video/x-msvideo', 'avi'],
  ['video/x-matroska', 'mkv'],
  ['video/webm', 'webm'],
])

/** How the name of a saved photo or video ends: never like a program's, whatever its host calls it. */
export function mediaEnding(type: string): string {
  const [kind = ''] = type.split(';')
  return endings.get(kind) ?? (kind.startsWith('video/') ? 'mp4' : 'jpg')
}
