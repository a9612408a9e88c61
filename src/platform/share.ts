import { handOver } from './handOver'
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
    if (isNative()) await shareFromPhone(content)
    else await navigator.share(content)
    return true
  } catch {
    return false
  }
}

async function shareFromPhone({ files: [file] = [], ...texts }: Shared): Promise<void> {
  const { Share } = await import('@capacitor/share')
  await Share.share(file ? { ...texts, files: [await handOver(file)] } : texts)
}

/** Whether the share sheet takes this kind of file. */
export const canShareFile = (file: File): boolean =>
  isNative() || (globalThis.navigator?.canShare?.({ files: [file] }) ?? false)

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
