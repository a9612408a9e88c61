import type { Container } from '@/core/container/Container'
import { bulletinLink } from '@/domain/bulletins/bulletinLink'
import { lazyView } from '@/shared/router/lazyView'
import { showDialog } from '@/shared/widgets/showDialog'
import { onFrame } from './onFrame'

const AnnouncementDialog = lazyView(
  async () => (await import('@/app/dialogs/AnnouncementDialog')).AnnouncementDialog,
)

/** The service has something to tell everybody, at once. */
export function setupAnnouncementHandler(container: Container): () => void {
  return onFrame(container, 'system_announcement', (frame) => {
    const images = frame.list('images') ?? []
    const announcement = {
      title: frame.text('title'),
      content: frame.text('content', ''),
      images: images.filter((image) => typeof image === 'string'),
      link: bulletinLink(frame.source.link),
    }
    void showDialog(<AnnouncementDialog {...announcement} />, { dismissible: false })
  })
}
