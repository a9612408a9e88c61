import { notifierFamily } from '@/core/container/provider'
import { mediaSessionProvider } from '@/domain/media/mediaSessionProvider'
import { AttachmentNotifier } from './AttachmentNotifier'

/** The same file in all places that show it. A download goes on when nobody looks. */
export const attachmentProvider = notifierFamily(
  (ref, { source, name }: { source: string; name: string }) =>
    new AttachmentNotifier({ source, name }, ref.watch(mediaSessionProvider), () =>
      ref.keepAlive(),
    ),
)
