import { createContext, useContext, useMemo } from 'react'
import { useWatch } from '@/core/container/react'
import type { ChatAppearance } from '@/domain/appearance/chatAppearanceProvider'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { useConversation } from '../ConversationScope'
import { useChatAppearance } from '../useChatAppearance'
import { canOpenProfiles } from './canOpenProfiles'

/** What all rows of the timeline have in common. */
export interface TimelineLook extends Pick<ChatAppearance, 'bubbles' | 'fontSize'> {
  readonly account: string
  readonly ownName: string | undefined
  readonly ownAvatar: string
  readonly canOpenProfile: boolean
  readonly isSelfChat: boolean
}

const LookContext = createContext<TimelineLook | undefined>(undefined)

export const TimelineLookScope = LookContext.Provider

export function useTimelineLook(): TimelineLook {
  const look = useContext(LookContext)
  if (!look) throw new Error('This row stands outside a timeline')
  return look
}

/** Gathers the look. It stays the same object until something of it changes. */
export function useNewTimelineLook(): TimelineLook {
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
  const canOpenProfile = canOpenProfiles(chatType, detail)
  const isSelfChat = detail?.isSelf || isSelfRow
  return useMemo(
    () => ({ bubbles, fontSize, account, ownName, ownAvatar, canOpenProfile, isSelfChat }),
    [bubbles, fontSize, account, ownName, ownAvatar, canOpenProfile, isSelfChat],
  )
}
