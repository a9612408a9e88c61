import { isNative } from './shell'

type Icons = 'dark' | 'light'

let usualIcons: Icons = 'dark'
let darkPages = 0

/** The clock, the battery sign and Android's buttons stand on the page's own colour. */
export function setStatusBar(icons: Icons): void {
  usualIcons = icons
  void showStatusBar()
}

/** For a page that is dark in every theme; the answer ends it. */
export function lightenStatusBar(): () => void {
  darkPages++
  void showStatusBar()
  return () => {
    darkPages--
    void showStatusBar()
  }
}

async function showStatusBar(): Promise<void> {
  if (!isNative()) return
  const icons = darkPages > 0 ? 'light' : usualIcons
  const { SystemBars, SystemBarsStyle } = await import('@capacitor/core')
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  await StatusBar.setOverlaysWebView({ overlay: true })
  // The plug-ins name the style after the background; each puts its own back when the system changes.
  const background = icons === 'dark' ? 'Light' : 'Dark'
  await StatusBar.setStyle({ style: Style[background] })
  await SystemBars.setStyle({ style: SystemBarsStyle[background] })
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
