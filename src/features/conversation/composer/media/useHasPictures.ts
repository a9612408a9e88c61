import { useWatch } from '@/core/container/react'
import { useConversation } from '../../ConversationScope'
import { stagedPicturesProvider } from './stagedPicturesProvider'

/** What is written goes under a picture. */
export function useHasPictures(): boolean {
  const { chatId } = useConversation()
  return useWatch(stagedPicturesProvider(chatId), (pictures) => pictures.length > 0)
}
