import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { authServiceProvider } from '@/domain/session/authServiceProvider'

const SHOWN_MS = 4_000

/** Whoever finds the sign-in page in place of the conversations learns the reason. */
export function tellWhySignedOut(container: Container): () => void {
  return container.listen(authServiceProvider, ({ status, error }, previous) => {
    // The sign-in pages tell their failures themselves.
    const wasSigningIn = previous?.status === 'loading'
    if (status !== 'unauthenticated' || !error || wasSigningIn) return
    AppSnackBar.show(error, 'warning', SHOWN_MS)
  })
}
