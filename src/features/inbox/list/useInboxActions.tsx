import { useMemo } from 'react'
import type { Container } from '@/core/container/Container'
import { useContainer } from '@/core/container/react'
import { fill, localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { openConversation, openPrivateChat } from '@/shared/navigation/openConversation'
import { runConversationPinAction } from '@/shared/widgets/chats/runConversationPinAction'
import { confirm } from '@/shared/widgets/DialogContent'
import { showChatPreview } from '../preview/showChatPreview'
import { chatActionTexts } from '../row/chatActionTexts'
import type { SwipeAction } from '../row/SwipeAction'

/** What a tap, a slide or a long press in the inbox leads to. The functions stay the same. */
export function useInboxActions() {
  const container = useContainer()
  return useMemo(() => inboxActions(container), [container])
}

function inboxActions(container: Container) {
  const openChat = (chat: ChatItem) => {
    GlobalHaptics.selection()
    openConversation(container, chat)
  }

  const openContact = ({ stableKey, name, avatar }: ContactItem) =>
    openPrivateChat(container, { peerId: stableKey, name, avatar })

  const act = ({ id }: ChatItem, action: SwipeAction) => {
    const list = container.notifier(chatListProvider)
    if (action === 'pin') void runConversationPinAction(() => list.togglePin(id))
    if (action === 'mute') void list.toggleMute(id)
    if (action === 'read') void list.toggleUnread(id)
    if (action === 'delete') void list.deleteChat(id)
  }

  const confirmDeletion = async ({ id, name }: ChatItem) => {
    const list = container.notifier(chatListProvider)
    const agreed = await confirm({
      title: localized(deletion.title),
      message: fill(localized(deletion.message), { name }),
      agree: localized(chatActionTexts.delete),
      destructive: true,
    })
    if (agreed) await list.deleteChat(id)
  }

  const preview = async (chat: ChatItem) => {
    const answer = await showChatPreview(chat)
    if (answer === 'open') openChat(chat)
    else if (answer === 'delete') void confirmDeletion(chat)
    else if (answer) act(chat, answer)
  }

  return { openChat, openContact, act, preview }
}

const deletion = {
  title: { zhCN: '删除聊天？', zhTW: '刪除聊天？', en: 'Delete chat?' },
  message: {
    zhCN: '将移除「{name}」会话并清空本机聊天记录，不影响对方的记录。',
    zhTW: '將移除「{name}」對話並清空本機聊天記錄，不影響對方的記錄。',
    en: 'Remove “{name}” and clear its history on this device. Other participants keep their history.',
  },
}
