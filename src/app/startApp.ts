import type { Container } from '@/core/container/Container'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { onFirstInput } from '@/platform/onFirstInput'
import { fetchAhead } from './fetchAhead'
import { inboxShownProvider } from './inboxShownProvider'
import { recoverOnResume } from './recoverOnResume'
import { startRouter } from './startRouter'
import { tellWhySignedOut } from './tellWhySignedOut'

/** What every client does, signed in or not; the rest begins with the home shell. */
export function startApp(container: Container): () => void {
  const starts = [startRouter, recoverOnResume, tellWhySignedOut, fetchInTime, askForNetwork]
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

/** Some phones ask whether an app may use the network when it first does: better now than over a conversation. */
const askForNetwork = (container: Container) =>
  container.listen(accountProvider, (account) => {
    if (account) void container.notifier(apiClientProvider).get('/ping')
  })
