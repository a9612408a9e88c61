import { provider } from '@/core/container/provider'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { selectedFolderProvider } from './selectedFolderProvider'

/** File assistant, bulletins and support stand only where all conversations do. */
export const showsUtilitiesProvider = provider((ref) => {
  const folder = ref.watch(selectedFolderProvider)
  return !ref.watch(chatEditModeProvider) && (!folder || folder.id === 'all')
})
