import { useEffect, useRef, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { momentNotificationsProvider } from '@/domain/moments/momentNotificationsProvider'
import { momentProvider } from '@/domain/moments/momentProvider'
import { ownMomentsProvider } from '@/domain/moments/ownMomentsProvider'
import { hapticTick } from '@/platform/haptics'
import { AppBar } from '@/shared/widgets/AppBar'
import { confirm } from '@/shared/widgets/DialogContent'
import { FormCanvas } from '@/shared/widgets/FormCanvas'
import { IconButton } from '@/shared/widgets/IconButton'
import { PullToRefresh } from '@/shared/widgets/PullToRefresh'
import ClearIcon from '~icons/ic/outline-cleaning-services'
import styles from './MomentNotificationsPage.module.css'
import { OwnMoments } from './notifications/OwnMoments'
import { ReceivedList } from './notifications/ReceivedList'

const tabs = ['posted', 'liked', 'received'] as const
type Tab = (typeof tabs)[number]

/** The user's own moments, those that the user likes, and what others have done with the user's. */
export function MomentNotificationsPage({ first }: { first: Tab }) {
  useLanguage()
  const container = useContainer()
  const [tab, setTab] = useState(first)
  const scroller = useRef<HTMLDivElement>(null)
  const notifications = useNotifier(momentNotificationsProvider)
  const refresh = async () => {
    if (tab === 'received') return notifications.load()
    container.invalidate(ownMomentsProvider(tab))
    await container.notifier(ownMomentsProvider(tab)).future.catch(() => {})
  }
  return (
    <FormCanvas>
      <AppBar title={localized(texts.title)} actions={tab === 'received' && <ClearButton />} />
      <div className={styles.tabs}>
        {tabs.map((one) => (
          <button
            key={one}
            type="button"
            className={styles.tab}
            aria-current={one === tab}
            onClick={() => setTab(one)}
          >
            {localized(texts[one])}
          </button>
        ))}
      </div>
      <PullToRefresh key={tab} className={styles.list} scroller={scroller} onRefresh={refresh}>
        {tab === 'received' ? (
          <ReceivedList scroller={scroller} />
        ) : (
          <OwnMoments kind={tab} scroller={scroller} />
        )}
      </PullToRefresh>
      {tab === 'received' && <ReadMark />}
    </FormCanvas>
  )
}

/** Whoever sees the list has read it. */
function ReadMark() {
  const notifications = useNotifier(momentNotificationsProvider)
  const feed = useNotifier(momentProvider)
  const unread = useWatch(momentNotificationsProvider, ({ unreadCount }) => unreadCount)
  useEffect(() => {
    if (unread > 0) void notifications.markRead()
    feed.clearUnreadCount()
  }, [unread, notifications, feed])
  return null
}

function ClearButton() {
  const notifications = useNotifier(momentNotificationsProvider)
  const isEmpty = useWatch(momentNotificationsProvider, ({ items }) => items.length === 0)
  if (isEmpty) return null
  const clear = async () => {
    const isAgreed = await confirm({
      title: localized(texts.clearTitle),
      message: localized(texts.clearQuestion),
      agree: localized(texts.clear),
    })
    if (!isAgreed) return
    if (await notifications.clear()) hapticTick('medium')
    else AppSnackBar.show(text('clear_failed'))
  }
  const label = localized(texts.clearAll)
  return (
    <IconButton icon={<ClearIcon />} label={label} title={label} onClick={() => void clear()} />
  )
}

const texts = {
  title: { zhCN: '动态通知', zhTW: '動態通知', en: 'Moment Notifications' },
  posted: { zhCN: '我的动态', zhTW: '我的動態', en: 'My Moments' },
  liked: { zhCN: '我的点赞', zhTW: '我的按讚', en: 'My Likes' },
  received: { zhCN: '收到的', zhTW: '收到的', en: 'Received' },
  clearAll: { zhCN: '清除全部', zhTW: '清除全部', en: 'Clear all' },
  clearTitle: { zhCN: '清除通知', zhTW: '清除通知', en: 'Clear notifications' },
  clearQuestion: {
    zhCN: '仅清除本设备上已收到的通知，不会删除动态、点赞或评论。',
    zhTW: '僅清除此裝置上已收到的通知，不會刪除動態、讚或評論。',
    en: 'Clear received notifications on this device only. Posts, likes and comments will remain.',
  },
  clear: { zhCN: '清除', zhTW: '清除', en: 'Clear' },
} satisfies Record<string, Texts>
