import { asyncFamily } from '@/core/container/provider'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { queryForAccount } from '@/domain/socket/queryForAccount'

/**
 * Everything about one conversation, or undefined. It is kept for a minute after its last view has
 * gone: people go back and forth between inbox and conversation.
 */
export const chatDetailProvider = asyncFamily(
  (ref, chatId: string) =>
    queryForAccount(ref, () => ref.read(chatServiceProvider).getChat(chatId)),
  { releaseAfter: 60_000 },
)
