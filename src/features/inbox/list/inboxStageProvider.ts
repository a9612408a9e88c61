import { provider } from '@/core/container/provider'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { officialSupportProvider } from '@/domain/chats/officialSupportProvider'
import { fileAssistantProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import { showsUtilitiesProvider } from './showsUtilitiesProvider'
import { visibleChatsProvider } from './visibleChatsProvider'

/** What the inbox has to show besides its rows. */
export type InboxStage = 'filled' | 'loading' | 'failed' | 'empty'

export const inboxStageProvider = provider(
  (ref): InboxStage => {
    if (ref.watch(visibleChatsProvider, (list) => list.allChats.length > 0)) return 'filled'
    const { isInitialized, isLoading, error, allChats } = ref.watch(chatListProvider)
    if (allChats.length === 0 && (isLoading || !isInitialized)) return 'loading'
    if (allChats.length === 0 && error !== undefined) return 'failed'
    const hasUtilities =
      ref.watch(showsUtilitiesProvider) &&
      (ref.watch(officialSupportProvider) !== undefined ||
        ref.watch(fileAssistantProvider).latest !== undefined ||
        ref.watch(bulletinProvider).items.length > 0)
    return hasUtilities ? 'filled' : 'empty'
  },
  { releaseAfter: 0 },
)
