import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { clearChatHistory } from '@/domain/chats/clearChatHistory'
import { confirm } from '@/shared/widgets/DialogContent'
import { conversationProvider } from '../conversationProvider'

/** Empties the user's conversation with themselves, after asking. */
export async function clearSelfChatHistory(container: Container, chatId: string): Promise<void> {
  const guard = container.notifier(conversationProvider(chatId)).captureChat()
  const agreed = await confirm({
    title: localized(texts.title),
    message: localized(texts.question),
    agree: localized(texts.clear),
    destructive: true,
  })
  if (!agreed || guard.stale) return

  const { code, message } = await clearChatHistory(container, chatId)
  if (guard.stale) return
  if (code === 0) AppSnackBar.info(localized(texts.cleared))
  else AppSnackBar.warning(message.trim() || localized(texts.failed))
}

const texts = {
  title: { zhCN: '清空聊天记录', zhTW: '清空聊天記錄', en: 'Clear chat history' },
  question: {
    zhCN: '清空后自己会话的历史消息将不再显示，且无法恢复。',
    zhTW: '清空後自己會話的歷史訊息將不再顯示，且無法復原。',
    en: 'The self conversation history will no longer be shown and cannot be restored.',
  },
  clear: { zhCN: '清空', zhTW: '清空', en: 'Clear' },
  failed: { zhCN: '清空失败', zhTW: '清空失敗', en: 'Could not clear history' },
  cleared: { zhCN: '聊天记录已清空', zhTW: '聊天記錄已清空', en: 'Chat history cleared' },
} satisfies Record<string, Texts>
