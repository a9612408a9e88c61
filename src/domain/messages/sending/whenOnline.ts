import { connectivity } from '@/platform/connectivity'

/** Done as soon as the device has a network again. */
export function whenOnline(): Promise<void> {
  return new Promise((resolve) => {
    const stop = connectivity.listen((kind) => {
      if (kind === 'none') return
      stop()
      resolve()
    })
  })
}
