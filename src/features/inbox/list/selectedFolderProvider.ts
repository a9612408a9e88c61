import { provider } from '@/core/container/provider'
import { folderProvider } from '@/domain/chats/folders/folderProvider'

/** The folder that the inbox shows; undefined when there are none, and all conversations are shown. */
export const selectedFolderProvider = provider((ref) => {
  const { folders, selectedIndex } = ref.watch(folderProvider)
  return folders[Math.min(selectedIndex, folders.length - 1)]
})
