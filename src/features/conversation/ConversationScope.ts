import { createContext, useContext } from 'react'
import type { ChatType } from '@/domain/kinds/ChatType'

/** What the opener of the conversation knew about it. */
export interface OpenConversation {
  readonly chatId: string
  /** Empty when the opener had none. */
  readonly name: string
  readonly avatar?: string
  readonly chatType: ChatType
}

const ConversationContext = createContext<OpenConversation | undefined>(undefined)

export const ConversationScope = ConversationContext.Provider

/** The conversation that this view belongs to. */
export function useConversation(): OpenConversation {
  const conversation = useContext(ConversationContext)
  if (!conversation) throw new Error('This view stands outside a conversation')
  return conversation
}
