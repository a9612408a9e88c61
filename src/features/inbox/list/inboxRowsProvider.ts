import { provider } from '@/core/container/provider'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { officialSupportProvider } from '@/domain/chats/officialSupportProvider'
import { fileAssistantProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import type { InboxRow } from './InboxRow'
import { inboxRows } from './inboxRows'
import { showsUtilitiesProvider } from './showsUtilitiesProvider'
import { utilityPinsProvider } from './utilityPinsProvider'
import { visibleChatsProvider } from './visibleChatsProvider'
import { withSupportFirst } from './withSupportFirst'

/** Everything that the inbox lists, from top to bottom. */
export const inboxRowsProvider = provider(
  (ref): readonly InboxRow[] => {
    // Before the conversations are there, the others would stand where they do not belong.
    if (!ref.watch(chatListProvider, (list) => list.isInitialized)) return []
    const chats = ref.watch(visibleChatsProvider)
    if (!ref.watch(showsUtilitiesProvider)) return inboxRows(chats, {})
    const pinFirst = ref.watch(bulletinProvider, (inbox) => inbox.pinFirst)
    const rows = inboxRows(chats, {
      includeFileAssistant: true,
      fileAssistantTime: ref.watch(fileAssistantProvider, ({ latest }) => latest?.createdAt),
      includeBulletin: !pinFirst,
      bulletinTime: ref.watch(bulletinProvider, ({ items }) => items[0]?.createdAt),
      pinnedRows: ref.watch(utilityPinsProvider),
    })
    const ordered = withSupportFirst(rows, ref.watch(officialSupportProvider)?.chat)
    return pinFirst ? ['bulletin', ...ordered] : ordered
  },
  { releaseAfter: 0 },
)
