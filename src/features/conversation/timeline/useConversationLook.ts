import { useMemo } from 'react'
import { useWatch } from '@/core/container/react'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { memberNamesShownProvider } from '@/domain/chats/memberNamesShownProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import type { BubbleLook } from '../bubbles/BubbleScope'
import { useConversation } from '../ConversationScope'
import { useChatAppearance } from '../useChatAppearance'
import { canOpenProfiles } from './canOpenProfiles'

/** The look of this conversation. It stays the same object until something of it changes. */
export function useConversationLook(): BubbleLook {
  const { chatId, chatType } = useConversation()
  const { bubbles, fontSize } = useChatAppearance()
  const detail = useWatch(chatDetailProvider(chatId)).value
  const isSelfRow = useWatch(
    chatListProvider,
    (list) => list.allChats.find(({ id }) => id === chatId)?.isSelf ?? false,
  )
  const account = useWatch(accountProvider)
  const ownName = useWatch(authServiceProvider, ({ user }) => user?.nickname)
  const ownAvatar = useWatch(authServiceProvider, ({ user }) => user?.avatar ?? '')
  const showsMemberNames = useWatch(memberNamesShownProvider(chatId))
  const canOpenProfile = canOpenProfiles(chatType, detail)
  const isSelfChat = detail?.isSelf || isSelfRow
  return useMemo(
    () => ({
      chatType,
      bubbles,
      fontSize,
      account,
      ownName,
      ownAvatar,
      canOpenProfile,
      isSelfChat,
      showsMemberNames,
    }),
    [
      chatType,
      bubbles,
      fontSize,
      account,
      ownName,
      ownAvatar,
      canOpenProfile,
      isSelfChat,
      showsMemberNames,
    ],
  )
}
