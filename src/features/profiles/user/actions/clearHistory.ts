import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { clearChatHistory } from '@/domain/chats/clearChatHistory'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import type { Person } from '../personProvider'

/** Empties the conversation with somebody, for the user alone or for both, after asking. */
export async function clearHistory(container: Container, { name, chatId }: Person): Promise<void> {
  if (!chatId) return
  const account = container.read(accountProvider)
  const isStale = () => container.read(accountProvider) !== account
  const extent = await showActionSheet<'me' | 'both'>({
    title: text('clear_chat_with_user', { name }),
    message: text('cannot_undo'),
    actions: [
      { label: text('clear_for_me_only'), destructive: true, onTap: () => 'me' },
      { label: text('clear_for_both'), destructive: true, onTap: () => 'both' },
    ],
  })
  if (!extent || isStale()) return
  const forBoth = extent === 'both'
  const { code, message } = await clearChatHistory(container, chatId, { forBoth })
  if (isStale()) return
  if (code !== 0) return AppSnackBar.show(localizeServerMessage(message, failed))
  AppSnackBar.show(text(forBoth ? 'chat_history_cleared_for_both' : 'chat_history_cleared'))
}

const failed = { zhCN: '清空失败', zhTW: '清空失敗', en: 'Clear failed' }
