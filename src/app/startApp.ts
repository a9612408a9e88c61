import type { Container } from '@/core/container/Container'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { preloadHome } from './locationPages'
import { recoverOnResume } from './recoverOnResume'
import { startRouter } from './startRouter'
import { tellWhySignedOut } from './tellWhySignedOut'

/** What every client does, signed in or not; the rest begins with the home shell. */
export function startApp(container: Container): () => void {
  const starts = [startRouter, recoverOnResume, tellWhySignedOut, loadHomeInTime]
  const stops = starts.map((start) => start(container))
  return () => {
    for (const stop of stops) stop()
  }
}

/** The home shell's code is there by the time that the user has signed in. */
function loadHomeInTime(container: Container): () => void {
  return container.listen(
    authServiceProvider,
    ({ status }) => status === 'loading',
    (isSigningIn) => isSigningIn && preloadHome(),
  )
}
