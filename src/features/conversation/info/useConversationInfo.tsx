import { useContainer, useNotifier } from '@/core/container/react'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { showCreateGroupSheet } from '@/features/newChat/showCreateGroupSheet'
import { useRouter } from '@/shared/router/appRouterProvider'
import { lazyView } from '@/shared/router/lazyView'
import { openAbove } from '@/shared/router/openAbove'
import { useNavigator } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { knownChatProvider } from '../knownChatProvider'
import { useResolvePrivatePeer } from '../meetings/useResolvePrivatePeer'
import { useOpenSearchMessages } from '../search/useOpenSearchMessages'
import type { InfoChoice } from './ConversationInfoPage'
import { clearSelfChatHistory } from './clearSelfChatHistory'

const ConversationInfoPage = lazyView(
  async () => (await import('./ConversationInfoPage')).ConversationInfoPage,
)

/** The ways from a conversation to what lies behind it. */
export function useConversationInfo() {
  const { chatId, chatType, ...page } = useConversation()
  const container = useContainer()
  const router = useRouter()
  const navigator = useNavigator()
  const conversation = useNotifier(conversationProvider(chatId))
  const resolvePeer = useResolvePrivatePeer()
  const openSearchMessages = useOpenSearchMessages()

  const known = () => container.read(knownChatProvider(chatId))

  /** The profile of the other person, the group or the channel; nobody needs their own. */
  const showChatInfo = async () => {
    const guard = conversation.captureChat()
    const userId = known().isSelf ? undefined : await resolvePeer()
    if (guard.stale) return
    const { detail, isSelf } = known()
    if (isSelf) return openConversationInfo(page.name, page.avatar)

    const query = { name: detail?.name ?? page.name, avatar: detail?.avatar ?? page.avatar }
    if (chatType === 'group') {
      void router.push(locationFor('groupProfile', { groupId: chatId }, query))
    } else if (chatType === 'channel') {
      void router.push(locationFor('channelProfile', { channelId: chatId }, query))
    } else if (userId) {
      await router.push(locationFor('userProfile', { userId }, { ...query, chat_id: chatId }))
      // The user may have given the person another name there.
      if (!guard.stale) container.invalidate(chatDetailProvider(chatId))
    }
  }

  const createGroup = async () => {
    const guard = conversation.captureChat()
    const userId = await resolvePeer()
    if (userId && !guard.stale) showCreateGroupSheet(navigator, userId)
  }

  const follow: Record<InfoChoice, () => unknown> = {
    profile: showChatInfo,
    createGroup,
    settings: () => openAbove(locationFor('chatSettings')),
    search: openSearchMessages,
    clear: () => clearSelfChatHistory(container, chatId),
  }

  /** Settings and more of a private conversation, with the name and picture that the user sees. */
  const openConversationInfo = async (name: string, avatar: string | undefined) => {
    const guard = conversation.captureChat()
    const info = <ConversationInfoPage chatId={chatId} name={name} avatar={avatar} />
    const choice = await navigator.push<InfoChoice>(info)
    if (choice && !guard.stale) await follow[choice]()
  }

  return { showChatInfo, openConversationInfo }
}
