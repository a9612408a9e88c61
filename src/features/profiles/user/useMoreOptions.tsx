import { useContainer } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { blockingProvider } from '@/domain/people/blockingProvider'
import { askForFriendship } from '@/features/contacts/askForFriendship'
import { useSearchChat } from '@/features/search/useSearchChat'
import { useNavigator } from '@/shared/router/page'
import { type MobileAction, showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { ReportPage } from '../ReportPage'
import { block, unblock } from './actions/changeBlock'
import { changeRemark } from './actions/changeRemark'
import { clearHistory } from './actions/clearHistory'
import { removeContact } from './actions/removeContact'
import { sharePerson } from './actions/sharePerson'
import { PrivateChatPage } from './PrivateChatPage'
import { type OpenedProfile, type Person, personProvider } from './personProvider'

/** Offers everything that is done with somebody now and then. */
export function useMoreOptions(opened: OpenedProfile): () => Promise<void> {
  const container = useContainer()
  const navigator = useNavigator()
  const searchChat = useSearchChat()

  const optionsFor = (person: Person): (MobileAction | false)[] => {
    const { id, name, contact, chatId } = person
    const target = { id: opened.userId, type: 'user' } as const
    const { sourceGroupId } = opened
    return [
      person.isStranger && {
        label: text('add_contact'),
        onTap: () => void askForFriendship(container, { id, name, sourceGroupId }),
      },
      contact !== undefined &&
        chatId !== undefined && {
          label: localized(chatSettings),
          onTap: () => void navigator.push(<PrivateChatPage opened={opened} />),
        },
      contact !== undefined && {
        label: text('edit_remark'),
        onTap: () => void changeRemark(container, contact),
      },
      { label: text('share_contact'), onTap: () => void sharePerson(container, person) },
      chatId !== undefined && {
        label: text('search_messages'),
        onTap: () => searchChat({ chatId, name, type: 'private' }),
      },
      {
        label: text('report'),
        onTap: () => void navigator.push(<ReportPage target={target} name={name} />),
      },
      chatId !== undefined && {
        label: text('clear_chat_history'),
        destructive: true,
        onTap: () => void clearHistory(container, person),
      },
      blockOption(person),
      contact !== undefined && {
        label: text('remove_contact_title'),
        destructive: true,
        onTap: () => void removeContact(container, person),
      },
    ]
  }

  const blockOption = (person: Person): MobileAction | false => {
    const blocking = container.notifier(blockingProvider(person.id))
    const { isBlocked, isLoading } = blocking.state
    if (isBlocked)
      return { label: text('unblock_user'), onTap: () => void unblock(container, person) }
    if (isBlocked === false) {
      return {
        label: text('block_user'),
        destructive: true,
        onTap: () => void block(container, person),
      }
    }
    return !isLoading && { label: localized(unknownBlock), onTap: () => void blocking.load() }
  }

  return async () => {
    const person = container.read(personProvider(opened))
    await showActionSheet({ actions: optionsFor(person).filter((option) => option !== false) })
  }
}

const chatSettings = { zhCN: '聊天设置', zhTW: '聊天設定', en: 'Chat settings' }
const unknownBlock = {
  zhCN: '黑名单状态未知，点此重试',
  zhTW: '黑名單狀態未知，點此重試',
  en: 'Block status unavailable. Retry',
}
