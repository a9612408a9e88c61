import { useWatch } from '../../../core/container/react'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import { draftProvider } from '../providers/draftProvider'
import { useConversation } from '../widgets/ConversationScope'
import type { Draft } from './Draft'

/** Something of what the user is writing in this conversation. */
export function useDraft<T>(select: (draft: Draft) => T): T {
  const { chatId } = useConversation()
  const account = useWatch(accountProvider)
  return useWatch(draftProvider({ account, chatId }), select)
}
