import { type Provider, provider } from '@/core/container/provider'
import { unreadBulletinsProvider } from '@/domain/bulletins/bulletinProvider'
import { unreadFilesProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import { chatListProvider } from './chatListProvider'

/** Unread items that are no conversations: each feature that has some adds its count. */
const otherCounts: readonly Provider<number>[] = [unreadBulletinsProvider, unreadFilesProvider]

/** The number on the Messages tab and on the launcher's icon. Muted conversations count too. */
export const inboxUnreadProvider = provider(
  (ref) => {
    const inChats = ref.watch(chatListProvider, (list) => list.unreadTotal)
    return otherCounts.reduce((total, count) => total + ref.watch(count), inChats)
  },
  { releaseAfter: 0 },
)
