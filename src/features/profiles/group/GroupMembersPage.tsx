import { useCallback, useRef } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { useNavigator } from '@/shared/router/page'
import { useSteadyActions } from '@/shared/utils/useSteadyActions'
import { FormPage } from '@/shared/widgets/FormPage'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import RequestsIcon from '~icons/ic/round-how-to-reg'
import AddIcon from '~icons/ic/round-person-add-alt-1'
import { JoinRequestCountBadge } from '../joining/JoinRequestCountBadge'
import { JoinRequestsPage } from '../joining/JoinRequestsPage'
import { MemberRow } from '../members/MemberRow'
import { MemberSearchList } from '../members/MemberSearchList'
import { canAddMembers, type MemberPurpose, rightFor } from './memberRights'
import { moderationProvider } from './moderationProvider'
import { showAddMembersSheet } from './showAddMembersSheet'
import { useMemberActions } from './useMemberActions'

interface Props {
  chatId: string
  /** Only those are listed then who can be chosen for it. */
  purpose?: MemberPurpose
}

/** Everybody in a group, and what the user can do with them. */
export function GroupMembersPage({ chatId, purpose }: Props) {
  useLanguage()
  const scroller = useRef<HTMLDivElement>(null)
  const chat = useWatch(knownDetailProvider(chatId), (known) => known.chat)
  const busy = useWatch(moderationProvider(chatId))
  const { tap } = useSteadyActions({ tap: useTap(chatId, purpose) })
  const myRole = chat?.myRole ?? ChatRole.none
  const canTap = myRole >= ChatRole.admin || canOpenMemberProfiles(chat)
  const isListed = useCallback(
    (member: ChatMember) => !purpose || rightFor[purpose](myRole, member),
    [purpose, myRole],
  )
  const count = !purpose && chat ? ` (${chat.memberCount})` : ''
  return (
    <FormPage title={localized(titles[purpose ?? 'list']) + count} scroller={scroller}>
      <MemberSearchList
        chatId={chatId}
        texts={texts}
        scroller={scroller}
        head={<Entries chatId={chatId} />}
        isListed={isListed}
      >
        {(member) => (
          <MemberRow
            key={member.userId}
            member={member}
            isBusy={busy.has(member.userId)}
            onTap={canTap ? tap : undefined}
          />
        )}
      </MemberSearchList>
    </FormPage>
  )
}

function useTap(chatId: string, purpose: MemberPurpose | undefined): (member: ChatMember) => void {
  const { showActions, openMember, remove, appoint } = useMemberActions(chatId)
  const myRole = useWatch(knownDetailProvider(chatId), ({ chat }) => chat?.myRole ?? ChatRole.none)
  if (purpose === 'admins') return (member) => void appoint(member)
  if (purpose === 'removal') return (member) => void remove(member)
  return myRole >= ChatRole.admin ? (member) => void showActions(member) : openMember
}

/** The ways by which others get in. */
function Entries({ chatId }: { chatId: string }) {
  const navigator = useNavigator()
  const chat = useWatch(knownDetailProvider(chatId), (known) => known.chat)
  if (!chat || !canAddMembers(chat)) return null
  const reviews = chat.myRole >= ChatRole.admin && chat.joinApproval
  return (
    <PreferenceGroup>
      <PreferenceRow
        icon={<AddIcon />}
        title={text('add_members')}
        onTap={() => showAddMembersSheet(chatId)}
      />
      {reviews && (
        <PreferenceRow
          icon={<RequestsIcon color="var(--warning)" />}
          title={text('join_requests')}
          trailing={<JoinRequestCountBadge chatId={chatId} />}
          showChevron
          onTap={() => void navigator.push(<JoinRequestsPage chatId={chatId} />)}
        />
      )}
    </PreferenceGroup>
  )
}

const titles: Record<MemberPurpose | 'list', Texts> = {
  list: { zhCN: '群成员', zhTW: '群成員', en: 'Group members' },
  admins: { zhCN: '设置管理员', zhTW: '設定管理員', en: 'Manage admins' },
  removal: { zhCN: '移除成员', zhTW: '移除成員', en: 'Remove members' },
}

const texts = {
  search: {
    zhCN: '搜索成员昵称或用户名',
    zhTW: '搜尋成員暱稱或使用者名稱',
    en: 'Search member nickname or username',
  },
  nobody: { zhCN: '暂无成员', zhTW: '暫無成員', en: 'No members' },
  noMatch: { zhCN: '未找到成员', zhTW: '未找到成員', en: 'No members found' },
}
