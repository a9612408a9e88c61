/** Whether a media address names a file of this device: an absolute path, but no upload. */
export function isLocalChatMedia(source: string): boolean {
  if (/^[A-Za-z]:[\\/]/.test(source)) return true
  return source.startsWith('/') && !source.startsWith('//') && !source.startsWith('/uploads/')
}
