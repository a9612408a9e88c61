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
