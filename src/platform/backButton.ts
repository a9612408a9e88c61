import { isNative } from './shell'

/**
 * Android's own back button. When `goBack` answers that there was nothing to go back from, the client
 * leaves the screen. In a browser the history takes its place.
 */
export function onBackButton(goBack: () => boolean): () => void {
  if (!isNative()) return () => {}
  const pressed = () => {
    if (!goBack()) void moveToBackground()
  }
  const handle = import('@capacitor/app').then(({ App }) => App.addListener('backButton', pressed))
  return () => void handle.then((entry) => entry.remove())
}

/** The client goes on behind the home screen; a browser has no such thing. */
export async function moveToBackground(): Promise<void> {
  if (isNative()) await (await import('@capacitor/app')).App.minimizeApp()
}
