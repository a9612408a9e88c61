import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { copyText } from '@/platform/clipboard'
import { hapticTick } from '@/platform/haptics'
import { pinnedMessagesProvider } from '../banners/pinnedMessagesProvider'
import { useConversation } from '../ConversationScope'
import { composerProvider } from '../composer/composerProvider'
import { conversationProvider } from '../conversationProvider'
import { canEditChatMessage, copiedText, type MessageAction } from './offeredActions'

type Command = (message: MessageItem) => void | Promise<void>

/** What the entries of the menu do. */
export function useMessageCommands(): Record<MessageAction, Command> {
  const { chatId } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const composer = useNotifier(composerProvider(chatId))
  const messages = useNotifier(messageListProvider(chatId))

  const refreshPins = ({ id }: MessageItem) => {
    const pins = container.notifier(pinnedMessagesProvider(chatId))
    if (pins.state.some(({ messageId }) => messageId === id)) void pins.load()
  }
  return {
    reply: (message) => composer.reply(message),

    edit: (message) => {
      if (canEditChatMessage(message, Date.now())) composer.edit(message)
      else AppSnackBar.show(text('edit_time_limit_exceeded'))
    },

    copy: async (message) => {
      const guard = conversation.captureChat()
      const isCopied = await copyText(copiedText(message) ?? '')
      if (guard.stale) return
      if (isCopied) hapticTick('light')
      else AppSnackBar.show(localized(copyFailed))
    },

    recall: async (message) => {
      hapticTick('medium')
      const guard = conversation.captureChat()
      const isRecalled = await messages.revokeMessage(message.id)
      if (guard.stale) return
      if (isRecalled) refreshPins(message)
      else AppSnackBar.error(localized(recallFailed))
    },

    delete: async (message) => {
      hapticTick('medium')
      const guard = conversation.captureChat()
      await messages.deleteMessage(message.id, { syncServer: true })
      if (!guard.stale) refreshPins(message)
    },
  }
}

const copyFailed: Texts = {
  zhCN: '复制失败，请重试',
  zhTW: '複製失敗，請重試',
  en: 'Copying failed. Please try again.',
}

const recallFailed: Texts = {
  zhCN: '撤回失败',
  zhTW: '撤回失敗',
  en: 'Failed to revoke message',
}
