import type { Container } from '../core/container/Container'
import { authServiceProvider } from '../core/services/api/authServiceProvider'
import { preloadHome } from './locationPages'
import { startRouter } from './startRouter'

/** Opens the first location, and loads the home shell as soon as a session is in sight. */
export function startApp(container: Container): () => void {
  const stopRouter = startRouter(container)
  const stopWaiting = container.listen(
    authServiceProvider,
    ({ status }) => status === 'loading' || status === 'authenticated',
    (inSight) => inSight && preloadHome(),
    { immediately: true },
  )
  return () => {
    stopWaiting()
    stopRouter()
  }
}
