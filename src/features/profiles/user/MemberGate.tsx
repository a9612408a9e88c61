import type { ReactNode } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { ErrorState, LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'

interface Props {
  groupId: string
  children: ReactNode
}

/** Shows a profile that was opened from a group, if the group lets its members see each other. */
export function MemberGate({ groupId, children }: Props) {
  useLanguage()
  const container = useContainer()
  const { status, chat: group } = useWatch(knownDetailProvider(groupId))
  if (canOpenMemberProfiles(group)) return children
  const retry = () => container.invalidate(chatDetailProvider(groupId))
  return (
    <Page>
      {group && <MobileStatusView message={localized(unavailable)} />}
      {!group && status === 'loading' && <LoadingState />}
      {!group && status === 'failed' && (
        <ErrorState message={text('network_error')} onRetry={retry} />
      )}
    </Page>
  )
}

const unavailable = {
  zhCN: '无法从此群查看成员资料',
  zhTW: '無法從此群查看成員資料',
  en: 'Member profiles are unavailable in this group',
}
