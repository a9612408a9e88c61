import type { RefObject } from 'react'
import { Virtualizer } from 'virtua'
import { useContainer, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { isGone } from '@/domain/moments/MomentState'
import { momentProvider } from '@/domain/moments/momentProvider'
import { ownMomentsProvider } from '@/domain/moments/ownMomentsProvider'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import ArticleIcon from '~icons/ic/outline-article'
import { OptionsSign } from '../options/OptionsSign'
import { MomentTile } from './MomentTile'
import { NotLoaded } from './NotLoaded'
import { showOwnMomentOptions } from './showOwnMomentOptions'
import { useOpenPost } from './useOpenPost'

interface Props {
  kind: 'posted' | 'liked'
  scroller: RefObject<HTMLDivElement | null>
}

/** What the user has posted, or likes. */
export function OwnMoments({ kind, scroller }: Props) {
  const container = useContainer()
  const { open, isOpening } = useOpenPost()
  const provider = ownMomentsProvider(kind)
  const { status, value } = useWatch(provider)
  const feed = useWatch(momentProvider)
  if (!value && status === 'failed') {
    return <NotLoaded onRetry={() => container.invalidate(provider)} />
  }
  if (!value) return <LoadingState />
  const moments = value.filter((moment) => !isGone(feed, moment))
  if (moments.length === 0) {
    return <SocialEmptyState icon={<ArticleIcon />} title={localized(nothing[kind])} />
  }
  return (
    <>
      {isOpening && <LoadingBar />}
      <Virtualizer data={moments} scrollRef={scroller}>
        {(moment) => (
          <MomentTile
            key={moment.id}
            moment={moment}
            onTap={() => void open(moment.id)}
            action={
              kind === 'posted' && (
                <IconButton
                  icon={<OptionsSign moment={moment} />}
                  label={text('more')}
                  aria-haspopup="dialog"
                  onClick={() => void showOwnMomentOptions(container, moment)}
                />
              )
            }
          />
        )}
      </Virtualizer>
    </>
  )
}

const nothing = {
  posted: { zhCN: '暂无动态', zhTW: '暫無動態', en: 'No moments yet' },
  liked: { zhCN: '暂无点赞', zhTW: '暫無按讚', en: 'No likes yet' },
}
