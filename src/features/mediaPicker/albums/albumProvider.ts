import { notifierFamily } from '@/core/container/provider'
import type { LibraryContent } from '@/platform/photoLibrary'
import { AlbumNotifier } from './AlbumNotifier'

export const albumProvider = notifierFamily(
  (_, { content, most }: { content: LibraryContent; most: number }) =>
    new AlbumNotifier(content, most),
)
