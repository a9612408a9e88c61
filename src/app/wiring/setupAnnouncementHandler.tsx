import type { Container } from '@/core/container/Container'
import { bulletinLink } from '@/domain/bulletins/bulletinLink'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lazyView } from '@/shared/router/lazyView'
import { showDialog } from '@/shared/widgets/showDialog'

const AnnouncementDialog = lazyView(
  async () => (await import('@/app/dialogs/AnnouncementDialog')).AnnouncementDialog,
)

/** The service has something to tell everybody, at once. */
export function setupAnnouncementHandler(container: Container): () => void {
  return container.notifier(webSocketServiceProvider).on('system_announcement', (event) => {
    const images = event.list('images') ?? []
    const announcement = {
      title: event.text('title'),
      content: event.text('content', ''),
      images: images.filter((image) => typeof image === 'string'),
      link: bulletinLink(event.source.link),
    }
    void showDialog(<AnnouncementDialog {...announcement} />, { dismissible: false })
  })
}
