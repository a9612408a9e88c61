import { useEffect, useMemo, useRef, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { openConversation } from '@/shared/navigation/openConversation'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { AppBar } from '@/shared/widgets/AppBar'
import { ChatAvatar } from '@/shared/widgets/chats/ChatAvatar'
import { SearchBox } from '@/shared/widgets/contacts/SearchBox'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import PeopleIcon from '~icons/ic/outline-people'
import { DirectoryRow } from '../directory/DirectoryRow'
import styles from './ContactGroupsPage.module.css'

const ROW_HEIGHT = 68

/** The groups that the user is in. */
export function ContactGroupsPage() {
  useLanguage()
  const container = useContainer()
  const scroller = useRef<HTMLDivElement>(null)
  const [query, setQuery] = useState('')
  const chats = useNotifier(chatListProvider)
  // Whoever came straight to this page has not seen the inbox yet.
  useEffect(() => void chats.initialize(), [chats])
  const { allChats, isLoading, isInitialized, error } = useWatch(chatListProvider)
  const groups = useMemo(() => allChats.filter(({ type }) => type === 'group'), [allChats])
  const wanted = query.trim().toLowerCase()
  const found = groups.filter(({ name }) => name.toLowerCase().includes(wanted))
  return (
    <div className={styles.page}>
      <AppBar title={localized(texts.title)} />
      <SearchBox value={query} onChange={setQuery} />
      <div ref={scroller} className={styles.scroller} onTouchMove={closeKeyboard}>
        {groups.length === 0 && error && (
          <ErrorState message={error} onRetry={() => void chats.refresh()} />
        )}
        {groups.length === 0 && !error && (isLoading || !isInitialized) && <LoadingState />}
        <Virtualizer data={found} itemSize={ROW_HEIGHT} scrollRef={scroller}>
          {(group, index) => (
            <GroupRow
              key={group.id}
              group={group}
              hasLine={index < found.length - 1}
              onTap={() => openConversation(container, group)}
            />
          )}
        </Virtualizer>
        {(groups.length > 0 || (isInitialized && !isLoading && !error)) && (
          <p className={styles.count}>{fill(localized(texts.count), { count: found.length })}</p>
        )}
      </div>
    </div>
  )
}

interface RowProps {
  group: ChatItem
  /** To hold it apart from the next one. */
  hasLine: boolean
  onTap: () => void
}

function GroupRow({ group, hasLine, onTap }: RowProps) {
  const { name, memberCount } = group
  return (
    <DirectoryRow leading={<ChatAvatar chat={group} size={46} />} hasLine={hasLine} onTap={onTap}>
      <span className={styles.texts}>
        <span className={styles.name}>{name}</span>
        {memberCount > 0 && (
          <span className={styles.members}>
            <PeopleIcon />
            {fill(localized(texts.members), { count: memberCount })}
          </span>
        )}
      </span>
    </DirectoryRow>
  )
}

const texts = {
  title: { zhCN: '群聊', zhTW: '群聊', en: 'Group chats' },
  count: { zhCN: '{count} 个群聊', zhTW: '{count} 個群聊', en: '{count} {count:group|groups}' },
  members: { zhCN: '{count}人', zhTW: '{count}人', en: '{count} {count:member|members}' },
} satisfies Record<string, Texts>
