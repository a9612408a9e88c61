import { isNative } from './shell'

/**
 * Lets the browser show a file in a tab of its own. Only for types in which nothing can run: the tab
 * would do it in the client's name. Call it soon after a tap; false when no tab could be opened.
 */
export function openInTab(file: Blob): boolean {
  if (isNative()) return false
  const url = URL.createObjectURL(file)
  const tab = window.open(url)
  if (tab) tab.opener = null
  // The tab reads the file for as long as somebody looks at it.
  else URL.revokeObjectURL(url)
  return tab !== null
}
