import { useContainer } from '../../../core/container/react'
import { composerProvider } from '../providers/composerProvider'
import { useConversation } from './ConversationScope'

export function useOpenAvatarActions(): (userId: string, displayName: string) => Promise<void> {
  const { chatId } = useConversation()
  const container = useContainer()
  return async (userId, displayName) =>
    container.notifier(composerProvider(chatId)).mentionUser(userId, displayName)
}
