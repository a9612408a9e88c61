import { useContainer } from '../../../core/container/react'
import { useRouter } from '../../../core/router/appRouterProvider'
import { locationFor } from '../../../core/router/routeTable'
import { contactListProvider } from '../../contacts/providers/contactListProvider'
import { chatDetailProvider } from '../../inbox/providers/chatDetailProvider'
import { chatListProvider } from '../../inbox/providers/chatListProvider'
import { privatePeerUuid } from '../../inbox/utils/privatePeerUuid'
import { useConversation } from '../widgets/ConversationScope'

/** The ways from a conversation to what lies behind it. */
export function useConversationInfo() {
  const { chatId, name, avatar, chatType } = useConversation()
  const container = useContainer()
  const router = useRouter()

  /** The profile of the other person, the group or the channel. */
  const showChatInfo = () => {
    const query = { name, avatar }
    if (chatType === 'group') {
      return void router.push(locationFor('groupProfile', { groupId: chatId }, query))
    }
    if (chatType === 'channel') {
      return void router.push(locationFor('channelProfile', { channelId: chatId }, query))
    }
    const userId = privatePeerUuid(chatId, {
      contacts: container.read(contactListProvider).map(({ id, uuid = '' }) => ({ id, uuid })),
      detail: container.read(chatDetailProvider(chatId)).value,
      row: container.notifier(chatListProvider).findChatById(chatId),
    })
    if (userId) void router.push(locationFor('userProfile', { userId }, query))
  }
  return {
    showChatInfo,
    openConversationInfo: (_name: string, _avatar: string | undefined) => showChatInfo(),
    showMoreOptions: (_button: HTMLElement) => showChatInfo(),
  }
}
