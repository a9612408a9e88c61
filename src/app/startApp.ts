import type { Container } from '@/core/container/Container'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { onFirstInput } from '@/platform/onFirstInput'
import { fetchAhead } from './fetchAhead'
import { inboxShownProvider } from './inboxShownProvider'
import { recoverOnResume } from './recoverOnResume'
import { startRouter } from './startRouter'
import { tellWhySignedOut } from './tellWhySignedOut'

/** What every client does, signed in or not; the rest begins with the home shell. */
export function startApp(container: Container): () => void {
  const starts = [startRouter, recoverOnResume, tellWhySignedOut, fetchInTime]
  const stops = starts.map((start) => start(container))
  return () => {
    for (const stop of stops) stop()
  }
}

/** Nobody shall wait for code: see `fetchAhead` for what comes at which moment. */
function fetchInTime(container: Container): () => void {
  const isSignedOut = () => container.read(authServiceProvider).status === 'unauthenticated'
  const stops = [
    onFirstInput(() => void fetchAhead('typing', isSignedOut)),
    container.listen(
      authServiceProvider,
      ({ status }) => status === 'loading',
      (isSigningIn) => isSigningIn && void fetchAhead('signedIn'),
    ),
    container.listen(inboxShownProvider, () => void fetchAhead('inboxShown')),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
