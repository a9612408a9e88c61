import { isNative } from './shell'

/** The clock and the battery sign stand on the page's own colour. */
export async function setStatusBar(icons: 'dark' | 'light'): Promise<void> {
  if (!isNative()) return
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  await StatusBar.setOverlaysWebView({ overlay: true })
  // The plug-in names the style after the background.
  await StatusBar.setStyle({ style: icons === 'dark' ? Style.Light : Style.Dark })
}

export async function lockPortrait(): Promise<void> {
  if (!isNative()) return
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  await ScreenOrientation.lock({ orientation: 'portrait' })
}

/** Texts keep the size that their pages were made for, whatever the system's font size. */
export async function keepTextSize(): Promise<void> {
  if (!isNative()) return
  const { TextZoom } = await import('@capacitor/text-zoom')
  await TextZoom.set({ value: 1 })
}
