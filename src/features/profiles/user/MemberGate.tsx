import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { FormPage } from '@/shared/widgets/FormPage'
import { LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { NothingKnown } from '../NothingKnown'

interface Props {
  groupId: string
  children: ReactNode
}

/** Shows a profile that was opened from a group, if the group lets its members see each other. */
export function MemberGate({ groupId, children }: Props) {
  useLanguage()
  const { status, chat: group } = useWatch(knownDetailProvider(groupId))
  if (canOpenMemberProfiles(group)) return children
  return (
    <FormPage>
      {group && <MobileStatusView message={localized(unavailable)} />}
      {!group && (status === 'loading' ? <LoadingState /> : <NothingKnown chatId={groupId} />)}
    </FormPage>
  )
}

const unavailable = {
  zhCN: '无法从此群查看成员资料',
  zhTW: '無法從此群查看成員資料',
  en: 'Member profiles are unavailable in this group',
}
