import { handOverAll } from './handOver'
import { isNative } from './shell'

export interface Shared {
  title?: string
  text?: string
  url?: string
  files?: File[]
}

/** Opens the system's share sheet. False when there is none or the user left it. */
export async function share(content: Shared): Promise<boolean> {
  try {
    await openShareSheet(content)
    return true
  } catch {
    return false
  }
}

/** Fails when there is none, when the user left it, and when the last tap was too long ago. */
export async function openShareSheet(content: Shared): Promise<void> {
  if (isNative()) await shareFromPhone(content)
  else await navigator.share(content)
}

/** Whether an error of `openShareSheet` says that the user left it. */
export const isShareLeft = (error: unknown): boolean =>
  error instanceof Error && (error.name === 'AbortError' || /cancel/i.test(error.message))

/** Engines open the sheet only for a tap that was not long ago. */
export const isTapTooOld = (error: unknown): boolean =>
  error instanceof Error && error.name === 'NotAllowedError'

export const canShare = (): boolean => isNative() || 'share' in navigator

async function shareFromPhone({ files = [], ...texts }: Shared): Promise<void> {
  const { Share } = await import('@capacitor/share')
  await Share.share(files.length > 0 ? { ...texts, files: await handOverAll(files) } : texts)
}

/** Whether the share sheet takes these kinds of files. */
export const canShareFile = (...files: File[]): boolean =>
  isNative() || (globalThis.navigator?.canShare?.({ files }) ?? false)

/** On a phone the share sheet also saves. */
export const canSaveToDevice = (): boolean => !isNative()

/** Hands a file to the user: a download in a browser. */
export function saveToDevice(blob: Blob, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
