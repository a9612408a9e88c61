import { delay } from '@/core/utils/delay'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { drawn } from '@/platform/display'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useClose } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { transitionTime } from '@/shared/router/transitions'

/** Puts the conversation that was made on this page in its place. */
export function useOpenCreatedConversation(): (
  chat: ChatItem,
  type: 'group' | 'channel',
) => Promise<void> {
  const router = useRouter()
  const close = useClose()
  return async ({ id, name, avatar }, type) => {
    void router.push(locationFor('chatDetail', { chatId: id }, { name, type, avatar }))
    // It goes once it is covered: nobody wants to see the inbox in between.
    await drawn()
    await delay(transitionTime('thread', 'entering'))
    close()
  }
}
