import { lazyView } from '../../../../core/router/lazyView'
import { rootNavigator } from '../../../../core/router/StackNavigator'
import type { ChatItem } from '../../models/ChatItem'
import type { SwipeAction } from '../../models/SwipeAction'

const ChatPreview = lazyView(async () => (await import('./ChatPreview')).ChatPreview)

/** Lets the user look into a conversation; answers what they want to do with it. */
export function showChatPreview(chat: ChatItem): Promise<SwipeAction | 'open' | undefined> {
  return rootNavigator.push(<ChatPreview chat={chat} />, {
    transition: 'preview',
    seeThrough: true,
  })
}
