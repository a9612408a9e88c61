import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { hapticTick } from '@/platform/haptics'
import { LocationPage } from '@/shared/router/LocationPage'
import { useNavigator } from '@/shared/router/page'
import { locationFor, matchLocation } from '@/shared/router/routeTable'
import type { MessageBubbleProps } from '../bubbles/MessageBubble'
import type { PressPoint } from '../bubbles/pressHandlers'
import { useConversation } from '../ConversationScope'
import { useStartCall } from '../meetings/useStartCall'
import { messageMenuProvider } from '../messageMenu/messageMenuProvider'
import { timelineProvider } from './timelineProvider'
import { useOpenAvatarActions } from './useOpenAvatarActions'

type Actions = Pick<
  MessageBubbleProps,
  | 'onTap'
  | 'onLongPressStart'
  | 'onSecondaryTapDown'
  | 'onDoubleTap'
  | 'onReplyTap'
  | 'onAvatarLongPress'
  | 'onOwnAvatarTap'
  | 'onResend'
>

/** What the parts of a bubble do when they are touched. */
export function useMessageActions(message: MessageItem): Actions {
  const { chatId, chatType } = useConversation()
  const messages = useNotifier(messageListProvider(chatId))
  const timeline = useNotifier(timelineProvider(chatId))
  const menu = useNotifier(messageMenuProvider(chatId))
  const navigator = useNavigator()
  const startCall = useStartCall()
  const openAvatarActions = useOpenAvatarActions()
  const { id, type, content, replyTo, isMe, burnAfterRead, burnLocked } = message

  const reveal = () => {
    const seconds = messages.revealBurnMessage(id)
    if (seconds !== undefined) AppSnackBar.info(fill(localized(revealed), { seconds }))
  }
  const openMenu = (at: PressPoint) => menu.open(message, at)
  const callBack = () => startCall(/视频|視訊|video/i.test(content) ? 'video' : 'voice')
  const tap = () => {
    if (burnAfterRead && burnLocked && !isMe) return reveal
    return type === 'call' && chatType === 'private' ? callBack : undefined
  }
  return {
    onTap: tap(),
    onLongPressStart: openMenu,
    onSecondaryTapDown: openMenu,
    onDoubleTap: () => hapticTick('light'),
    onReplyTap: replyTo && (() => void timeline.scrollToMessage(replyTo.msgId)),
    onAvatarLongPress: (senderId, name) => void openAvatarActions(senderId, name),
    onOwnAvatarTap: () => void navigator.push(<LocationPage match={ownProfile()} />),
    onResend: () => void messages.resendMessage(id),
  }
}

/** Above the conversation: by its location alone it would open in its tab. */
const ownProfile = () => matchLocation(locationFor('profile'))

const revealed = {
  zhCN: '已查看阅后即焚消息，{seconds} 秒后自动销毁',
  zhTW: '已查看閱後即焚訊息，{seconds} 秒後自動銷毀',
  en: 'Burn-after-read message opened. It will self-destruct in {seconds} second(s).',
}
