import { providerFamily } from '@/core/container/provider'
import { ComposerMedia } from './ComposerMedia'

export const composerMediaProvider = providerFamily(
  (ref, chatId: string) => new ComposerMedia(ref, chatId),
)
