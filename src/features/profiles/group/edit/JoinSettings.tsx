import { useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { useNavigator } from '@/shared/router/page'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { JoinRequestsPage } from '../../joining/JoinRequestsPage'
import { GroupMembersPage } from '../GroupMembersPage'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import { RuleRow } from './RuleRow'

interface Props {
  edited: EditedChat
  isFromProfile: boolean
}

/** How others get in, and who runs the group with its owner. */
export function JoinSettings({ edited, isFromProfile }: Props) {
  const navigator = useNavigator()
  const { chat } = useWatch(chatEditorProvider(edited))
  const isReviewed = useWatch(chatEditorProvider(edited), ({ rules }) => rules.joinApproval)
  const { chatId } = edited
  const isOwner = chat.myRole === ChatRole.owner
  if (chat.type === 'channel') {
    return <RuleRow edited={edited} rule="joinApproval" {...subscriptionApproval} />
  }
  return (
    <>
      {isOwner && (
        <PreferenceRow
          title={localized(admins)}
          onTap={() => void navigator.push(<GroupMembersPage chatId={chatId} purpose="admins" />)}
        />
      )}
      <RuleRow edited={edited} rule="joinApproval" {...joinApproval} disabled={!isOwner} />
      {isReviewed && isFromProfile && (
        <PreferenceRow
          title={text('join_requests')}
          onTap={() => void navigator.push(<JoinRequestsPage chatId={chatId} />)}
        />
      )}
    </>
  )
}

const admins: Texts = { zhCN: '设置管理员', zhTW: '設定管理員', en: 'Manage admins' }

const subscriptionApproval = {
  title: {
    zhCN: '订阅需要审批',
    zhTW: '訂閱需要審批',
    en: 'Subscription requires approval',
  },
  subtitle: {
    zhCN: '新订阅者需要管理员批准才能订阅此频道',
    zhTW: '新訂閱者需要管理員批准才能訂閱此頻道',
    en: 'New subscribers need admin approval.',
  },
}

const joinApproval = {
  title: {
    zhCN: '加入需要审批',
    zhTW: '加入需要審批',
    en: 'Join requests require approval',
  },
  subtitle: {
    zhCN: '新成员需要管理员或群主批准才能加入',
    zhTW: '新成員需要管理員或群主批准才能加入',
    en: 'New members need approval from an admin or the owner.',
  },
}
