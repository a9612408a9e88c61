import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'

/** Joins the group or channel, or asks its admins to let the user in. */
export function useJoinHere(): () => Promise<void> {
  const { chatId, chatType } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const words = chatType === 'channel' ? channelTexts : groupTexts

  return async () => {
    const guard = conversation.captureChat()
    const result = await container.notifier(chatListProvider).joinChatFromServer(chatId)
    if (guard.stale) return
    if (!result.success) return AppSnackBar.show(result.error || localized(words.failed))
    container.invalidate(chatDetailProvider(chatId))
    const waiting = result.message || localized(words.waiting)
    AppSnackBar.show(result.requiresApproval ? waiting : localized(words.joined))
  }
}

const groupTexts: Record<'waiting' | 'joined' | 'failed', Texts> = {
  waiting: {
    zhCN: '已提交加入申请，请等待审批',
    zhTW: '已提交加入申請，請等待審批',
    en: 'Join request submitted. Please wait for approval.',
  },
  joined: { zhCN: '已加入群组', zhTW: '已加入群組', en: 'Group joined' },
  failed: { zhCN: '加入失败', zhTW: '加入失敗', en: 'Join group failed' },
}

const channelTexts: typeof groupTexts = {
  waiting: {
    zhCN: '已提交订阅申请，请等待审批',
    zhTW: '已提交訂閱申請，請等待審批',
    en: 'Subscription request submitted. Please wait for approval.',
  },
  joined: { zhCN: '已订阅频道', zhTW: '已訂閱頻道', en: 'Channel joined' },
  failed: { zhCN: '订阅失败', zhTW: '訂閱失敗', en: 'Join channel failed' },
}
