import { notifierFamily } from '@/core/container/provider'
import type { LibraryContent } from '@/platform/photoLibrary'
import { RecentMediaNotifier } from './RecentMediaNotifier'

export const recentMediaProvider = notifierFamily(
  (_, content: LibraryContent) => new RecentMediaNotifier(content),
)
