import { useNotifier, useWatch } from '@/core/container/react'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { ErrorState } from '@/shared/widgets/MobileStatusView'
import { CardPicker } from './CardPicker'

/** Closes with one of the user's groups. */
export function GroupCardPicker() {
  const chats = useNotifier(chatListProvider)
  const { allChats, isLoading, error } = useWatch(chatListProvider)
  const groups = allChats.filter(({ type }) => type === 'group')
  return (
    <CardPicker
      texts={texts}
      find={(query) => groups.filter(({ name }) => name.toLowerCase().includes(query))}
      look={(group) => group}
      isLoading={isLoading}
      failure={
        groups.length === 0 &&
        error && <ErrorState message={error} onRetry={() => void chats.refresh()} />
      }
    />
  )
}

const texts = {
  title: { zhCN: '选择群名片', zhTW: '選擇群名片', en: 'Choose a group' },
  search: { zhCN: '搜索群聊', zhTW: '搜尋群聊', en: 'Search groups' },
  noMatch: { zhCN: '没有匹配的群聊', zhTW: '沒有符合的群聊', en: 'No matching groups' },
}
