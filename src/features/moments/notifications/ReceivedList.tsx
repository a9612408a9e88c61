import type { RefObject } from 'react'
import { Virtualizer } from 'virtua'
import { useNotifier, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { isGone } from '@/domain/moments/MomentState'
import { momentNotificationsProvider } from '@/domain/moments/momentNotificationsProvider'
import { momentProvider } from '@/domain/moments/momentProvider'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import BellIcon from '~icons/ic/outline-notifications-none'
import { CommentTile } from './CommentTile'
import { LikeTile } from './LikeTile'
import { NotLoaded } from './NotLoaded'
import { useOpenPost } from './useOpenPost'

/** Likes, comments and answers, the newest first. */
export function ReceivedList({ scroller }: { scroller: RefObject<HTMLDivElement | null> }) {
  const { open, isOpening } = useOpenPost()
  const notifications = useNotifier(momentNotificationsProvider)
  const { items: all, status } = useWatch(momentNotificationsProvider)
  const feed = useWatch(momentProvider)
  const items = all.filter(({ momentId }) => !isGone(feed, { id: momentId, userId: '' }))
  if (items.length === 0 && status === 'loading') return <LoadingState />
  if (items.length === 0 && status === 'failed') {
    return <NotLoaded onRetry={() => void notifications.load()} />
  }
  if (items.length === 0) {
    return <SocialEmptyState icon={<BellIcon />} title={localized(nothing)} />
  }
  return (
    <>
      {isOpening && <LoadingBar />}
      <Virtualizer data={items} scrollRef={scroller}>
        {(item) => {
          const isLike = item.type === 'like'
          const Tile = isLike ? LikeTile : CommentTile
          return (
            <Tile
              key={`${isLike ? 'like' : 'comment'} ${item.id}`}
              item={item}
              onTap={() => void open(item.momentId, { writes: !isLike })}
            />
          )
        }}
      </Virtualizer>
    </>
  )
}

const nothing = { zhCN: '暂无通知', zhTW: '暫無通知', en: 'No notifications yet' }
