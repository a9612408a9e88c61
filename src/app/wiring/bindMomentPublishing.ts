import type { Container } from '@/core/container/Container'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Moments that were on their way when the client was closed, or lost their answer, go on with the connection. */
export function bindMomentPublishing(container: Container): () => void {
  return container.listen(
    webSocketServiceProvider,
    async (state) => {
      if (state !== 'connected') return
      const { resumeMoments } = await import('@/features/moments/resumeMoments')
      resumeMoments(container)
    },
    { immediately: true },
  )
}
