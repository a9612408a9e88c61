import type { RefObject } from 'react'
import { Virtualizer } from 'virtua'
import { useContainer, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { isGone } from '@/domain/moments/MomentState'
import { momentProvider } from '@/domain/moments/momentProvider'
import { momentSearchProvider } from '@/domain/moments/momentSearchProvider'
import { Button } from '@/shared/widgets/Button'
import { LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import RefreshIcon from '~icons/ic/round-refresh'
import NothingIcon from '~icons/ic/round-search-off'
import { MomentCard } from '../card/MomentCard'

interface Props {
  keyword: string
  scroller: RefObject<HTMLDivElement | null>
}

/** The moments in which a word occurs. */
export function Found({ keyword, scroller }: Props) {
  const container = useContainer()
  const provider = momentSearchProvider(keyword)
  const { status, value } = useWatch(provider)
  const feed = useWatch(momentProvider)
  if (status === 'failed') {
    const retry = (
      <Button
        look="text"
        icon={<RefreshIcon width={18} height={18} />}
        onClick={() => container.invalidate(provider)}
      >
        {localized(texts.failed)}
      </Button>
    )
    return <MobileStatusView action={retry} />
  }
  if (!value) return <LoadingState />
  const moments = value.filter((moment) => !isGone(feed, moment))
  if (moments.length === 0) {
    return (
      <SocialEmptyState
        icon={<NothingIcon />}
        title={localized(texts.nothing)}
        subtitle={localized(texts.advice)}
      />
    )
  }
  return (
    <Virtualizer data={moments} scrollRef={scroller}>
      {(moment) => <MomentCard key={moment.id} moment={moment} />}
    </Virtualizer>
  )
}

const texts = {
  failed: {
    zhCN: '搜索失败，点此重试',
    zhTW: '搜尋失敗，點此重試',
    en: 'Search failed. Retry',
  },
  nothing: {
    zhCN: '未找到相关动态',
    zhTW: '未找到相關動態',
    en: 'No matching moments found',
  },
  advice: { zhCN: '换个关键词试试吧', zhTW: '換個關鍵詞試試吧', en: 'Try a different keyword' },
}
