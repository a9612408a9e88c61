import { type ReactElement, type RefObject, useState } from 'react'
import { Virtualizer } from 'virtua'
import type { AsyncValue } from '@/core/container/AsyncNotifier'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { chatMemberSearchProvider } from '@/domain/chats/chatMemberSearchProvider'
import { chatMembersProvider } from '@/domain/chats/chatMembersProvider'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { MEMBERS_PER_PAGE, memberPagesProvider } from '@/domain/chats/memberPagesProvider'
import { useSettled } from '@/shared/utils/useSettled'
import { Button } from '@/shared/widgets/Button'
import { IconButton } from '@/shared/widgets/IconButton'
import { ErrorState, LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { TextField } from '@/shared/widgets/TextField'
import ClearIcon from '~icons/ic/round-close'
import PeopleIcon from '~icons/ic/round-people-outline'
import SearchIcon from '~icons/ic/round-search'
import styles from './MemberSearchList.module.css'

/** Milliseconds without a letter before the server is asked. */
const TYPING_PAUSE = 400
/** Pixels, as in the styles. */
const SEARCH_HEIGHT = 64
const ROW_HEIGHT = 60

interface Props {
  chatId: string
  texts: Readonly<Record<'search' | 'nobody' | 'noMatch', Texts>>
  /** Of the page around the list. */
  scroller: RefObject<HTMLDivElement | null>
  /** Without it everybody is listed. */
  isListed?: (member: ChatMember) => boolean
  /** Draws one member. */
  children: (member: ChatMember) => ReactElement
}

/** The members of a group or channel, however many there are, below a field that finds them. */
export function MemberSearchList(props: Props) {
  const { chatId, texts, scroller, children } = props
  const [typed, setTyped] = useState('')
  const settled = useSettled(typed.trim(), TYPING_PAUSE)
  const keyword = typed.trim() && settled
  const hint = localized(texts.search)
  return (
    <>
      <div className={styles.search}>
        <TextField
          type="search"
          enterKeyHint="search"
          aria-label={hint}
          placeholder={hint}
          leading={<SearchIcon />}
          trailing={
            typed && (
              <IconButton
                className={styles.clear}
                icon={<ClearIcon />}
                label={text('clear')}
                onClick={() => setTyped('')}
              />
            )
          }
          value={typed}
          onChange={setTyped}
        />
      </div>
      {keyword ? (
        <Found {...props} keyword={keyword} />
      ) : (
        <Everybody chatId={chatId} texts={texts} scroller={scroller} isListed={props.isListed}>
          {children}
        </Everybody>
      )}
    </>
  )
}

function Found({ keyword, ...props }: Props & { keyword: string }) {
  const container = useContainer()
  const provider = chatMemberSearchProvider({ chatId: props.chatId, keyword })
  const search = useWatch(provider)
  return (
    <Rows
      {...props}
      source={search}
      members={search.value}
      nobody={props.texts.noMatch}
      onRetry={() => container.invalidate(provider)}
    />
  )
}

function Everybody(props: Props) {
  const { chatId, texts } = props
  const container = useContainer()
  const first = useWatch(chatMembersProvider(chatId))
  const { members } = useWatch(memberPagesProvider(chatId))
  return (
    <>
      <Rows
        {...props}
        source={first}
        members={first.value && members}
        nobody={texts.nobody}
        onRetry={() => container.invalidate(chatMembersProvider(chatId))}
      />
      <MoreButton chatId={chatId} />
    </>
  )
}

interface RowsProps extends Props {
  source: AsyncValue<unknown>
  /** Absent until they have been loaded. */
  members: readonly ChatMember[] | undefined
  nobody: Texts
  onRetry: () => void
}

function Rows({ source, members, nobody, onRetry, scroller, isListed, children }: RowsProps) {
  if (!members && source.status === 'failed') {
    const reason = source.error instanceof Error ? source.error.message : ''
    return <ErrorState message={localizeServerMessage(reason)} onRetry={onRetry} />
  }
  if (!members) return <LoadingState />
  const listed = isListed ? members.filter(isListed) : members
  if (listed.length === 0) {
    return <MobileStatusView icon={<PeopleIcon />} message={localized(nobody)} />
  }
  return (
    <Virtualizer
      data={listed}
      itemSize={ROW_HEIGHT}
      startMargin={SEARCH_HEIGHT}
      scrollRef={scroller}
    >
      {children}
    </Virtualizer>
  )
}

function MoreButton({ chatId }: { chatId: string }) {
  const pages = useNotifier(memberPagesProvider(chatId))
  const { page, isLoading, isComplete } = useWatch(memberPagesProvider(chatId))
  const memberCount = useWatch(knownDetailProvider(chatId), ({ chat }) => chat?.memberCount ?? 0)
  if (isComplete || page * MEMBERS_PER_PAGE >= memberCount) return null
  const load = async () => {
    if (!(await pages.loadMore())) AppSnackBar.show(localized(notLoaded))
  }
  return (
    <Button look="text" wide disabled={isLoading} onClick={() => void load()}>
      {localized(isLoading ? loading : loadMore)}
    </Button>
  )
}

const loadMore = { zhCN: '加载更多成员', zhTW: '載入更多成員', en: 'Load more members' }
const loading = { zhCN: '加载中…', zhTW: '載入中…', en: 'Loading…' }
const notLoaded = {
  zhCN: '加载成员失败，请重试',
  zhTW: '載入成員失敗，請重試',
  en: 'Could not load members. Try again.',
}
