import { isNative } from './shell'

/**
 * Opens an address in an application of the system. Call it inside a tap.
 * Only the shell can tell that nothing opened.
 */
export async function openOutside(url: string): Promise<boolean> {
  if (isNative()) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.openUrl({ url })).completed
  }
  const link = document.createElement('a')
  link.href = url
  link.target = '_blank'
  link.rel = 'noopener noreferrer'
  link.click()
  return true
}

/**
 * The same for an address that came only some time after the tap. Browsers may open nothing then:
 * `askForTap` gets another one, and false when the user does not want to.
 */
export async function openOutsideLater(
  url: string,
  askForTap: () => Promise<boolean>,
): Promise<boolean> {
  if (isNative()) return openOutside(url)
  const tab = window.open(url)
  if (!tab) return (await askForTap()) && openOutside(url)
  tab.opener = null
  return true
}
