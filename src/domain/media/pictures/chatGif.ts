import type { LocalFile } from '@/platform/localFiles'

/** Marks the caption of a GIF that plays once, in step for everybody. All clients know this text. */
export const COUNTDOWN_MARK = '[同步倒计时 GIF]'

function hasGifHeader(bytes: Uint8Array): boolean {
  return /^GIF8[79]a$/.test(String.fromCharCode(...bytes.subarray(0, 6)))
}

/** Whether it is a GIF, whatever it is called. */
export async function isGifFile(file: LocalFile): Promise<boolean> {
  return hasGifHeader(new Uint8Array(await (await file.blob()).slice(0, 6).arrayBuffer()))
}

/** Whether an address names a GIF, as far as it tells. */
export function isGifSource(source: string | undefined): boolean {
  if (!source) return false
  if (source.startsWith('data:')) return source.startsWith('data:image/gif;')
  return source.split(/[?#]/, 1)[0]!.toLowerCase().endsWith('.gif')
}

export function isCountdownGif(caption: string | undefined): boolean {
  return caption === COUNTDOWN_MARK || (caption?.startsWith(`${COUNTDOWN_MARK}\n`) ?? false)
}

/** The caption to show under a GIF. */
export function gifDisplayCaption(caption: string | undefined): string {
  if (!caption || !isCountdownGif(caption)) return caption ?? ''
  return caption.slice(COUNTDOWN_MARK.length + 1)
}
