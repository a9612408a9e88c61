import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { pendingRequestCountProvider } from '@/domain/contacts/pendingRequestCountProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { lazyView } from '@/shared/router/lazyView'
import { useNavigator } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { Spoken } from '@/shared/widgets/Spoken'
import BlacklistIcon from '~icons/ic/outline-block'
import BroadcastIcon from '~icons/ic/outline-campaign'
import GroupsIcon from '~icons/ic/outline-forum'
import NewFriendsIcon from '~icons/ic/outline-person-add-alt'
import { DirectoryRow } from './DirectoryRow'
import styles from './Shortcuts.module.css'

const BroadcastPage = lazyView(
  async () => (await import('@/features/broadcast/BroadcastPage')).BroadcastPage,
)

/** What leads from the contacts to other people. */
export function Shortcuts() {
  useLanguage()
  const router = useRouter()
  const navigator = useNavigator()
  const hasNews = useWatch(pendingRequestCountProvider, (count) => count > 0)
  return (
    <>
      <DirectoryRow
        leading={<Icon icon={<NewFriendsIcon />} hasNews={hasNews} />}
        hasLine
        onTap={() => void router.push(locationFor('newFriends'))}
      >
        {localized(texts.newFriends)}
        {hasNews && <Spoken>{localized(texts.news)}</Spoken>}
      </DirectoryRow>
      <DirectoryRow
        leading={<Icon icon={<GroupsIcon />} />}
        hasLine
        onTap={() => void router.push(locationFor('contactGroups'))}
      >
        {localized(texts.groups)}
      </DirectoryRow>
      <DirectoryRow
        leading={<Icon icon={<BroadcastIcon />} />}
        hasLine
        onTap={() => void navigator.push(<BroadcastPage />)}
      >
        {localized(texts.broadcast)}
      </DirectoryRow>
      <DirectoryRow
        leading={<Icon icon={<BlacklistIcon />} />}
        hasLine={false}
        onTap={() => void router.push(locationFor('blockedUsers'))}
      >
        {localized(texts.blacklist)}
      </DirectoryRow>
    </>
  )
}

function Icon({ icon, hasNews = false }: { icon: ReactNode; hasNews?: boolean }) {
  return (
    <span className={styles.icon}>
      {icon}
      {hasNews && <span className={styles.news} />}
    </span>
  )
}

const texts = {
  newFriends: { zhCN: '新的朋友', zhTW: '新的朋友', en: 'New friends' },
  groups: { zhCN: '群聊', zhTW: '群聊', en: 'Group chats' },
  broadcast: { zhCN: '群发助手', zhTW: '群發助手', en: 'Broadcast' },
  blacklist: { zhCN: '黑名单', zhTW: '黑名單', en: 'Blacklist' },
  news: { zhCN: '有新申请', zhTW: '有新申請', en: 'New requests' },
} satisfies Record<string, Texts>
