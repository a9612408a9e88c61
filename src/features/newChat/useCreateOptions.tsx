import { useContainer } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useNavigator } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { type QuickAction, showQuickActions } from '@/shared/widgets/showQuickActions'
import MegaphoneIcon from '~icons/ic/outline-campaign'
import EditIcon from '~icons/ic/outline-checklist'
import FoldersIcon from '~icons/ic/outline-folder-copy'
import GroupIcon from '~icons/ic/outline-group-add'
import FriendIcon from '~icons/ic/outline-person-add-alt'
import ScanIcon from '~icons/ic/outline-qr-code-scanner'
import { showCreateChannelSheet } from './showCreateChannelSheet'
import { preloadCreateGroupSheet, showCreateGroupSheet } from './showCreateGroupSheet'

type Choice = 'group' | 'friend' | 'scan' | 'channel' | 'edit' | 'folders'

/** The menu of what can be begun. With `toggleFolders` it also has the other ways to see the inbox. */
export function useCreateOptions(toggleFolders?: () => void) {
  const container = useContainer()
  const router = useRouter()
  const navigator = useNavigator()
  const actions: Record<Choice, () => void> = {
    group: () => showCreateGroupSheet(navigator),
    channel: () => showCreateChannelSheet(container),
    friend: () => void router.push(locationFor('searchUsers')),
    scan: () => void router.push(locationFor('qrScanner')),
    edit: () => container.notifier(chatEditModeProvider).set(true),
    folders: () => toggleFolders?.(),
  }
  return async (button: HTMLElement) => {
    preloadCreateGroupSheet()
    const choice = await showQuickActions(button, beginnings(), toggleFolders && views())
    if (choice) actions[choice]()
  }
}

const beginnings = (): QuickAction<Choice>[] => [
  {
    key: 'group',
    icon: <GroupIcon />,
    label: localized({ zhCN: '创建群聊', zhTW: '建立群聊', en: 'Create group' }),
  },
  {
    key: 'friend',
    icon: <FriendIcon />,
    label: localized({ zhCN: '添加好友', zhTW: '新增好友', en: 'Add friend' }),
  },
  {
    key: 'scan',
    icon: <ScanIcon />,
    label: localized({ zhCN: '扫一扫', zhTW: '掃一掃', en: 'Scan' }),
  },
  {
    key: 'channel',
    icon: <MegaphoneIcon />,
    label: localized({ zhCN: '新建频道', zhTW: '新增頻道', en: 'New channel' }),
  },
]

const views = (): QuickAction<Choice>[] => [
  { key: 'edit', icon: <EditIcon />, label: text('edit') },
  {
    key: 'folders',
    icon: <FoldersIcon />,
    label: localized({ zhCN: '会话分组', zhTW: '會話分組', en: 'Chat folders' }),
  },
]
