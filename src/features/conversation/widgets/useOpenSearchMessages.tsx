import { useNotifier } from '../../../core/container/react'
import { lazyView } from '../../../core/router/lazyView'
import { useNavigator } from '../../../core/router/page'
import { timelineProvider } from '../providers/timelineProvider'
import { useConversation } from './ConversationScope'

const ChatSearchMessagesPage = lazyView(
  async () => (await import('../pages/ChatSearchMessagesPage')).ChatSearchMessagesPage,
)

/** Lets the user search the conversation, and takes them to the message that they pick. */
export function useOpenSearchMessages(): () => Promise<void> {
  const { chatId, name } = useConversation()
  const timeline = useNotifier(timelineProvider(chatId))
  const navigator = useNavigator()
  return async () => {
    const id = await navigator.push<string>(<ChatSearchMessagesPage chatId={chatId} name={name} />)
    if (id) await timeline.scrollToMessage(id)
  }
}
