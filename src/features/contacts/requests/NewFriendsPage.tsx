import { useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { AppBar } from '@/shared/widgets/AppBar'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { TabBar } from '@/shared/widgets/TabBar'
import AddIcon from '~icons/ic/outline-person-add-alt'
import { FriendRequestList } from './FriendRequestList'
import styles from './NewFriendsPage.module.css'

/** Who wants to be the user's friend, and whom the user has asked. */
export function NewFriendsPage() {
  useLanguage()
  const router = useRouter()
  const [isIncoming, setIncoming] = useState(true)
  return (
    <div className={styles.page}>
      <AppBar title={localized(texts.title)} />
      <div className={styles.head}>
        <PreferenceGroup>
          <PreferenceRow
            icon={<AddIcon />}
            title={localized(texts.add)}
            onTap={() => void router.push(locationFor('searchUsers'))}
          />
        </PreferenceGroup>
        <div className={styles.tabs}>
          <TabBar
            labels={[localized(texts.received), localized(texts.sent)]}
            selected={isIncoming ? 0 : 1}
            onSelect={(index) => setIncoming(index === 0)}
          />
        </div>
      </div>
      <FriendRequestList
        key={String(isIncoming)}
        isIncoming={isIncoming}
        emptyText={localized(isIncoming ? texts.noneReceived : texts.noneSent)}
      />
    </div>
  )
}

const texts = {
  title: { zhCN: '新的朋友', zhTW: '新的朋友', en: 'New friends' },
  add: { zhCN: '添加好友', zhTW: '新增好友', en: 'Add friend' },
  received: { zhCN: '收到的', zhTW: '收到的', en: 'Received' },
  sent: { zhCN: '发出的', zhTW: '發出的', en: 'Sent' },
  noneReceived: { zhCN: '暂无好友申请', zhTW: '暫無好友申請', en: 'No friend requests' },
  noneSent: { zhCN: '暂无已发送申请', zhTW: '暫無已發送申請', en: 'No sent requests' },
} satisfies Record<string, Texts>
