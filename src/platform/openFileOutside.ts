import { handOver } from './handOver'
import { isNative } from './shell'

/** Browsers show these without running anything: a tab would do it in the client's name. */
const harmless = /^(?:application\/pdf|text\/plain|audio\/\w+|video\/\w+)(?:;|$)/

/**
 * Shows a file in another application, or in a tab of the browser, as what its type says. Call it soon
 * after a tap; false when nothing can show it.
 */
export async function openFileOutside(file: File): Promise<boolean> {
  if (isNative()) return openInApplication(file)
  return opensInTab(file) && openInTab(file)
}

/** Whether a browser shows such a file, once somebody taps for it. */
export const opensInTab = (file: File): boolean => !isNative() && harmless.test(file.type)

async function openInApplication(file: File): Promise<boolean> {
  const { FileOpener } = await import('@capacitor-community/file-opener')
  const filePath = await handOver(file)
  try {
    await FileOpener.open({ filePath, contentType: file.type })
    return true
  } catch {
    return false
  }
}

function openInTab(file: File): boolean {
  const url = URL.createObjectURL(file)
  const tab = window.open(url)
  if (tab) tab.opener = null
  // The tab reads the file for as long as somebody looks at it.
  else URL.revokeObjectURL(url)
  return tab !== null
}
