import { useWatch } from '@/core/container/react'
import {
  type ChatAppearance,
  chatAppearanceProvider,
} from '@/domain/appearance/chatAppearanceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { useConversation } from './ConversationScope'

/** Groups can have a look of their own. */
export function useChatAppearance(): ChatAppearance {
  const { chatId, chatType } = useConversation()
  const account = useWatch(accountProvider)
  const room = chatType === 'group' ? { account, chat: chatId } : undefined
  return useWatch(chatAppearanceProvider(room))
}
