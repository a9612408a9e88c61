import { useEffect } from 'react'
import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { isGroupCard } from '@/domain/chats/groupCard'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { openGroupCard } from '@/features/identityCards/openGroupCard'
import { useRouter } from '@/shared/router/appRouterProvider'
import { openAbove } from '@/shared/router/openAbove'
import { useNavigator } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { useSteadyActions } from '@/shared/utils/useSteadyActions'
import type { MessageActions } from '../bubbles/BubbleScope'
import { isVideoCall } from '../bubbles/call/readCallRecord'
import { openMedia, preloadMediaPages } from '../bubbles/media/openMedia'
import { useConversation } from '../ConversationScope'
import { FullTextPage } from '../fullText/FullTextPage'
import { useStartCall } from '../meetings/useStartCall'
import { messageMenuProvider } from '../messageMenu/messageMenuProvider'
import { useChatAppearance } from '../useChatAppearance'
import { timelineProvider } from './timelineProvider'
import { useOpenAvatarActions } from './useOpenAvatarActions'

/** What the parts of a bubble do in an open conversation. */
export function useConversationActions(): MessageActions {
  const { chatId, chatType } = useConversation()
  const messages = useNotifier(messageListProvider(chatId))
  const timeline = useNotifier(timelineProvider(chatId))
  const menu = useNotifier(messageMenuProvider(chatId))
  const container = useContainer()
  const navigator = useNavigator()
  const router = useRouter()
  const startCall = useStartCall()
  const { fontSize } = useChatAppearance()
  const openAvatarActions = useOpenAvatarActions()
  useEffect(preloadMediaPages, [])

  const reveal = ({ id }: MessageItem) => {
    const seconds = messages.revealBurnMessage(id)
    if (seconds !== undefined) AppSnackBar.info(fill(localized(revealed), { seconds }))
  }
  return useSteadyActions<MessageActions>({
    open: (message) => {
      const { type, content, isMe, burnAfterRead, burnLocked } = message
      if (burnAfterRead && burnLocked && !isMe) return reveal(message)
      if (type !== 'call' || chatType !== 'private') return
      void startCall(isVideoCall(content) ? 'video' : 'voice')
    },
    openMedia,
    openCard: ({ contactUserId: userId = '', contactName: name, contactAvatar, senderId }) => {
      if (isGroupCard(userId)) return void openGroupCard(container, userId)
      const source = chatType === 'group' && userId === senderId ? chatId : undefined
      const query = { name, avatar: contactAvatar, source_group_id: source }
      void router.push(locationFor('userProfile', { userId }, query))
    },
    openMenu: (message, at, focused) => menu.open(message, at, focused),
    showQuoted: ({ replyTo }) => {
      if (replyTo) void timeline.scrollToMessage(replyTo.msgId)
    },
    showFullText: (message) =>
      void navigator.push(<FullTextPage message={message} fontSize={fontSize} />),
    resend: ({ id }) => void messages.resendMessage(id),
    openSenderProfile: ({ senderId: userId, senderName: name, senderAvatar: avatar }) => {
      const source = chatType === 'group' ? chatId : undefined
      const query = { name, avatar, source_group_id: source }
      void router.push(locationFor('userProfile', { userId }, query))
    },
    openSenderActions: ({ senderId, senderName }) => void openAvatarActions(senderId, senderName),
    openOwnProfile: () => void openAbove(locationFor('profile')),
  })
}

const revealed = {
  zhCN: '已查看阅后即焚消息，{seconds} 秒后自动销毁',
  zhTW: '已查看閱後即焚訊息，{seconds} 秒後自動銷毀',
  en: 'Burn-after-read message opened. It will self-destruct in {seconds} second(s).',
}
