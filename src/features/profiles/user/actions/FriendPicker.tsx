import { useMemo } from 'react'
import { useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { contactStageProvider } from '@/domain/contacts/contactStageProvider'
import { CardPicker } from '@/features/identityCards/CardPicker'
import { NoContacts } from '@/shared/widgets/contacts/NoContacts'
import { type Friend, friendsToTell } from './friendsToTell'

export const nameOf = ({ name, username }: Friend) => name ?? username ?? text('user')

/** Closes with the friend who shall get a card. */
export function FriendPicker() {
  const contacts = useWatch(contactListProvider)
  const stage = useWatch(contactStageProvider)
  const chats = useWatch(chatListProvider, (inbox) => inbox.allChats)
  const friends = useMemo(() => friendsToTell(contacts, chats), [contacts, chats])
  const find = (query: string) =>
    friends.filter(({ name = '', username = '' }) =>
      `${name} @${username}`.toLowerCase().includes(query),
    )
  return (
    <CardPicker
      texts={texts}
      find={find}
      look={(friend) => ({
        ...friend,
        name: nameOf(friend),
        detail: friend.username && `@${friend.username}`,
      })}
      isLoading={stage === 'loading'}
      failure={stage === 'failed' && <NoContacts>{null}</NoContacts>}
    />
  )
}

const texts = {
  title: { zhCN: '选择好友', zhTW: '選擇好友', en: 'Select a friend' },
  search: { zhCN: '搜索好友', zhTW: '搜尋好友', en: 'Search friends' },
  noMatch: {
    zhCN: '暂无可发送的好友',
    zhTW: '暫無可發送的好友',
    en: 'No available friends to send to',
  },
}
