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
    const { files, ...texts } = content
    if (isNative() && !files?.length) await (await import('@capacitor/share')).Share.share(texts)
    else await navigator.share(content)
    return true
  } catch {
    return false
  }
}

/** Whether the share sheet takes this kind of file. */
export const canShareFile = (file: File): boolean =>
  globalThis.navigator?.canShare?.({ files: [file] }) ?? false

/** Hands a file to the user: a download in a browser. */
export function saveToDevice(blob: Blob, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
