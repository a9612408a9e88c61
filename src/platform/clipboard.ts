import { isNative } from './shell'

/** False when the system refused. */
export async function copyText(text: string): Promise<boolean> {
  try {
    if (isNative()) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text })
    else await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

export async function pasteText(): Promise<string | undefined> {
  try {
    if (isNative()) return (await (await import('@capacitor/clipboard')).Clipboard.read()).value
    return await navigator.clipboard.readText()
  } catch {
    return undefined
  }
}

/** The picture in what the user pastes into a field; asking the clipboard itself takes a permission. */
export function readImageFromClipboard(pasted: DataTransfer): File | undefined {
  // Tables and documents bring a picture of their words along.
  if (pasted.getData('text/plain')) return undefined
  return [...pasted.files].find((file) => file.type.startsWith('image/'))
}
