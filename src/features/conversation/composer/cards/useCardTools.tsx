import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { Guard } from '@/core/utils/Guard'
import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'
import { groupCardLabel } from '@/domain/chats/groupCard'
import { pickContactCard, pickGroupCard } from '@/features/identityCards/pickIdentityCard'
import ContactIcon from '~icons/ic/outline-badge'
import GroupIcon from '~icons/ic/outline-groups'
import { useConversation } from '../../ConversationScope'
import { conversationProvider } from '../../conversationProvider'
import type { ComposerTool } from '../ComposerTool'
import { sendingProvider } from '../sendingProvider'

/** To recommend a person or a group. */
export function useCardTools(): readonly ComposerTool[] {
  const { chatId } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const sending = useNotifier(sendingProvider(chatId))

  const share = async (pick: (guard: Guard) => Promise<ContactCardInfo | undefined>) => {
    const guard = conversation.captureChat()
    try {
      const card = await pick(guard)
      if (!card || guard.stale) return
      const outcome = await sending.messages.sendIdentityCard(card)
      if (outcome !== 'sent' && outcome !== 'waits') throw new Error('Card not accepted')
      if (!guard.stale && outcome === 'sent') AppSnackBar.info(localized(sent))
    } catch (error) {
      console.debug('[Composer] Card not sent:', error)
      if (!guard.stale) AppSnackBar.warning(localized(notSent))
    }
  }

  return [
    {
      label: localized({ zhCN: '名片', zhTW: '名片', en: 'Contact card' }),
      icon: <ContactIcon />,
      run: () => void share(pickContactCard),
    },
    {
      label: groupCardLabel(),
      icon: <GroupIcon />,
      run: () => void share((guard) => pickGroupCard(container, guard)),
    },
  ]
}

const sent = { zhCN: '名片已发送', zhTW: '名片已傳送', en: 'Card sent' }

const notSent = {
  zhCN: '无法发送名片，请检查网络和会话权限',
  zhTW: '無法傳送名片，請檢查網路和對話權限',
  en: 'Card not sent. Check your network and what this chat allows.',
}
