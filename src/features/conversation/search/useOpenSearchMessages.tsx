import { useNotifier } from '@/core/container/react'
import { lazyView } from '@/shared/router/lazyView'
import { useNavigator } from '@/shared/router/page'
import { useConversation } from '../ConversationScope'
import { timelineProvider } from '../timeline/timelineProvider'

const ChatSearchMessagesPage = lazyView(
  async () => (await import('@/features/search/ChatSearchMessagesPage')).ChatSearchMessagesPage,
)

/** Lets the user search the conversation, and takes them to the message that they pick. */
export function useOpenSearchMessages(): () => Promise<void> {
  const { chatId, name } = useConversation()
  const timeline = useNotifier(timelineProvider(chatId))
  const navigator = useNavigator()
  return async () => {
    const id = await navigator.push<string>(<ChatSearchMessagesPage chatId={chatId} name={name} />)
    if (id) await timeline.scrollToMessage(id, { isThere: true })
  }
}
