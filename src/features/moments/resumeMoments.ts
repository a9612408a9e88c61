import type { Container } from '@/core/container/Container'
import { momentPublisherProvider } from '@/domain/moments/publishing/momentPublisherProvider'
import { publishingNewsProvider } from './publish/publishingNewsProvider'

/** Goes on with what was being published when the client was closed. */
export function resumeMoments(container: Container): void {
  container.read(publishingNewsProvider)
  for (const kind of ['photos', 'video'] as const) {
    void container.notifier(momentPublisherProvider(kind)).resume()
  }
}
