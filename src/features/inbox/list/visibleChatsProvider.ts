import { provider } from '@/core/container/provider'
import { ChatListState } from '@/domain/chats/ChatListState'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { folderProvider } from '@/domain/chats/folders/folderProvider'
import { selectedFolderProvider } from './selectedFolderProvider'

/** The conversations of the selected folder. Typing and loading leave it as it is. */
export const visibleChatsProvider = provider((ref) => {
  const list = new ChatListState({
    pinnedChats: ref.watch(chatListProvider, ({ pinnedChats }) => pinnedChats),
    regularChats: ref.watch(chatListProvider, ({ regularChats }) => regularChats),
  })
  const folder = ref.watch(selectedFolderProvider)
  return folder ? ref.notifier(folderProvider).filterChats(folder, list) : list
})
