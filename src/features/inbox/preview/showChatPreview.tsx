import type { ChatItem } from '@/domain/chats/ChatItem'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import type { SwipeAction } from '../row/SwipeAction'

const ChatPreview = lazyView(async () => (await import('./ChatPreview')).ChatPreview)

/** Lets the user look into a conversation; answers what they want to do with it. */
export function showChatPreview(chat: ChatItem): Promise<SwipeAction | 'open' | undefined> {
  return rootNavigator.push(<ChatPreview chat={chat} />, {
    transition: 'preview',
    seeThrough: true,
  })
}
