import type { Container } from '@/core/container/Container'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import type { OpenConversation } from '../ConversationScope'
import type { Rights } from './messageRules'

const RECALL_MINUTES = 2

/** What the user may do in this conversation now. While its details load, that is little. */
export function readRights(
  container: Container,
  { chatId, chatType }: Pick<OpenConversation, 'chatId' | 'chatType'>,
): Rights {
  const chat = container.read(chatDetailProvider(chatId)).value
  const settings = container.read(systemSettingsProvider).value
  const isAdmin = chat !== undefined && chat.myRole >= ChatRole.admin
  const isFreeToPin = chat?.mayPinMessage || chat?.canPinMessages
  return {
    isModerator: chatType === 'group' && isAdmin,
    mayPin: chatType === 'private' || isAdmin || isFreeToPin === true,
    recallMinutes: settings?.revokeMessageMinutes ?? RECALL_MINUTES,
    now: Date.now(),
  }
}
