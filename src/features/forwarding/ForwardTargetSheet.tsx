import { useRef, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { ChatAvatar } from '@/shared/widgets/chats/ChatAvatar'
import { ErrorState, LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { PickList } from '@/shared/widgets/picking/PickList'
import { PickRow } from '@/shared/widgets/picking/PickRow'
import { SearchField } from '@/shared/widgets/SearchField'
import { Spinner } from '@/shared/widgets/Spinner'
import ForwardIcon from '~icons/ic/outline-forward-to-inbox'
import styles from './ForwardTargetSheet.module.css'
import { forwardChatName } from './forwardChatName'
import type { ForwardQuestion } from './pickForwardTarget'
import { useForwardChoice } from './useForwardChoice'
import { useForwardTargets } from './useForwardTargets'

const ROW_HEIGHT = 64

/** All conversations but the one from which it is forwarded; closes with the chosen one. */
export function ForwardTargetSheet(question: ForwardQuestion) {
  useLanguage()
  const close = useClose<ChatItem>()
  const scroller = useRef<HTMLDivElement>(null)
  const [query, setQuery] = useState('')
  const targets = useForwardTargets(question)
  const wanted = query.trim().toLowerCase()
  const found = targets.filter((chat) => forwardChatName(chat).toLowerCase().includes(wanted))
  const { checkedId, choose } = useForwardChoice(question, close)
  return (
    <div className={styles.sheet}>
      <header className={styles.header}>
        <h2 className={styles.title}>{question.title ?? localized(chooseChat)}</h2>
        <Button look="text" onClick={() => close()}>
          {text('cancel')}
        </Button>
      </header>
      {targets.length > 0 && (
        <SearchField
          className={styles.search}
          placeholder={localized(search)}
          value={query}
          onChange={setQuery}
        />
      )}
      <PickList ref={scroller}>
        {targets.length === 0 && <NoTargets />}
        {targets.length > 0 && found.length === 0 && (
          <MobileStatusView icon={<ForwardIcon />} title={localized(noMatch)} />
        )}
        <Virtualizer data={found} itemSize={ROW_HEIGHT} scrollRef={scroller}>
          {(chat) => (
            <TargetRow
              key={chat.id}
              chat={chat}
              isChecked={chat.id === checkedId}
              onTap={() => void choose(chat)}
            />
          )}
        </Virtualizer>
      </PickList>
    </div>
  )
}

/** There are none, or they are not there yet. */
function NoTargets() {
  const chats = useNotifier(chatListProvider)
  const { isLoading, error } = useWatch(chatListProvider)
  if (isLoading) return <LoadingState />
  if (error) return <ErrorState message={error} onRetry={() => void chats.refresh()} />
  return <MobileStatusView icon={<ForwardIcon />} title={localized(noTargets)} />
}

interface RowProps {
  chat: ChatItem
  /** The server is being asked whether it takes messages. */
  isChecked: boolean
  onTap: () => void
}

function TargetRow({ chat, isChecked, onTap }: RowProps) {
  return (
    <PickRow height={ROW_HEIGHT} isChecked={isChecked} onTap={onTap}>
      <ChatAvatar chat={chat} />
      <span className={styles.name}>{forwardChatName(chat)}</span>
      {isChecked && <Spinner />}
    </PickRow>
  )
}

const chooseChat = { zhCN: '选择转发对象', zhTW: '選擇轉發對象', en: 'Choose a chat' }
const search = { zhCN: '搜索好友或群聊', zhTW: '搜尋好友或群聊', en: 'Search friends or groups' }
const noMatch = { zhCN: '未找到会话', zhTW: '找不到對話', en: 'No matching chats' }
const noTargets = {
  zhCN: '暂无可转发的会话',
  zhTW: '暫無可轉發的對話',
  en: 'No other chats to forward to',
}
