import { isNative } from './shell'

/** Android's own back button. In a browser the history takes its place. */
export function onBackButton(listener: () => void): () => void {
  if (!isNative()) return () => {}
  const handle = import('@capacitor/app').then(({ App }) => App.addListener('backButton', listener))
  return () => void handle.then((entry) => entry.remove())
}
