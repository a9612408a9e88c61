import type { Container } from '@/core/container/Container'
import { fill, localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { confirm } from '@/shared/widgets/DialogContent'
import { chatActionTexts } from '../row/chatActionTexts'
import { selectedChatsProvider } from './selectedChatsProvider'

/** Leaves out what has been read already. */
export function markSelectedAsRead(container: Container): void {
  GlobalHaptics.medium()
  const list = container.notifier(chatListProvider)
  for (const id of container.read(selectedChatsProvider)) {
    const chat = list.findChatById(id)
    if (chat && chat.unreadCount > 0) void list.toggleUnread(id)
  }
  endEditing(container)
}

/** Takes the picked conversations out of the list, after a question; nothing of them is lost. */
export async function removeSelected(container: Container): Promise<void> {
  const list = container.notifier(chatListProvider)
  const ids = container.read(selectedChatsProvider)
  const agreed = await confirm({
    title: fill(localized(removal.title), { count: ids.size }),
    message: localized(removal.message),
    agree: localized(chatActionTexts.delete),
    destructive: true,
  })
  if (!agreed || !list.mounted) return
  for (const id of ids) void list.hideChatFromServer(id)
  endEditing(container)
}

export function endEditing(container: Container): void {
  container.notifier(chatEditModeProvider).set(false)
}

const removal = {
  title: {
    zhCN: '移除 {count} 个会话？',
    zhTW: '移除 {count} 個對話？',
    en: 'Remove {count} {count:chat|chats}?',
  },
  message: {
    zhCN: '仅从列表移除，保留聊天记录。',
    zhTW: '僅從清單移除，保留聊天記錄。',
    en: 'Remove from the list and keep chat history.',
  },
}
