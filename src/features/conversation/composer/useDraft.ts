import { useWatch } from '@/core/container/react'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { useConversation } from '../ConversationScope'
import type { Draft } from './Draft'
import { draftProvider } from './draftProvider'

/** Something of what the user is writing in this conversation. */
export function useDraft<T>(select: (draft: Draft) => T): T {
  const { chatId } = useConversation()
  const account = useWatch(accountProvider)
  return useWatch(draftProvider({ account, chatId }), select)
}
