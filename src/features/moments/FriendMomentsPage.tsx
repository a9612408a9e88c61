import { useState } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { isolated } from '@/core/utils/writingDirection'
import { type FriendOfViewer, friendMomentsProvider } from '@/domain/moments/friendMomentsProvider'
import {
  type FriendTimeline,
  friendTimelineProvider,
} from '@/domain/moments/friendTimelineProvider'
import type { Moment } from '@/domain/moments/Moment'
import { timelineCoverProvider } from '@/domain/moments/timelineCoverProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { AppBar } from '@/shared/widgets/AppBar'
import { Button } from '@/shared/widgets/Button'
import { Page } from '@/shared/widgets/Page'
import { Spinner } from '@/shared/widgets/Spinner'
import styles from './FriendMomentsPage.module.css'
import { MomentRow } from './MomentRow'
import { openMomentDetail } from './openMomentDetail'
import { UserCover } from './UserCover'

interface Props {
  friend: FriendOfViewer
  name: string
}

/** Everything that a friend has posted and the user may see. */
export function FriendMomentsPage({ friend, name }: Props) {
  const isSameViewer = useWatch(accountProvider) === friend.viewer
  return isSameViewer ? <Timeline friend={friend} name={name} /> : <AppBar />
}

function Timeline({ friend, name }: Props) {
  useLanguage()
  const container = useContainer()
  const [pages, setPages] = useState(1)
  const timeline = useWatch(friendTimelineProvider({ ...friend, pages }))
  const pageAt = (page: number) => friendMomentsProvider({ ...friend, page })

  const refresh = async () => {
    setPages(1)
    container.invalidate(timelineCoverProvider(friend))
    container.invalidate(pageAt(1))
    // A failure shows below the moments.
    await container.notifier(pageAt(1)).future.catch(() => {})
  }
  const open = async (moment: Moment) => {
    await openMomentDetail(moment)
    await refresh()
  }
  return (
    <div className={styles.page}>
      <Page title={`${isolated(name)} · ${text('nav_circle')}`} onRefresh={refresh}>
        <div className={styles.cover}>
          <UserCover userId={friend.author} />
        </div>
        {timeline.moments.map((moment) => (
          <MomentRow key={moment.id} moment={moment} onTap={() => void open(moment)} />
        ))}
        <End
          timeline={timeline}
          onRetry={() => container.invalidate(pageAt(timeline.endPage))}
          onMore={() => setPages(pages + 1)}
        />
      </Page>
    </div>
  )
}

interface EndProps {
  timeline: FriendTimeline
  onRetry: () => void
  onMore: () => void
}

function End({ timeline: { end, moments }, onRetry, onMore }: EndProps) {
  if (end === 'loading') {
    return (
      <div className={styles.end}>
        <Spinner />
      </div>
    )
  }
  if (end) {
    const label = end === 'more' ? text('more') : `${text('loading_failed')} · ${text('retry')}`
    return (
      <div className={styles.end}>
        <Button look="text" onClick={end === 'more' ? onMore : onRetry}>
          {label}
        </Button>
      </div>
    )
  }
  return moments.length === 0 ? <p className={styles.end}>{localized(nothingVisible)}</p> : null
}

const nothingVisible = { zhCN: '暂无可见动态', zhTW: '暫無可見動態', en: 'No visible posts' }
