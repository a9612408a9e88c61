import { type RefObject, useCallback } from 'react'
import { Virtualizer } from 'virtua'
import { useContainer, useWatch } from '@/core/container/react'
import type { Moment } from '@/domain/moments/Moment'
import { momentProvider } from '@/domain/moments/momentProvider'
import { MomentCard } from '../card/MomentCard'
import { showMomentOptions } from '../options/showMomentOptions'
import { HEAD_HEIGHT } from './FeedHead'

/** Pixels before and after what is seen in which cards are drawn: pictures come before they are needed. */
const AHEAD = 1_200

/** However long the feed is, only the cards near the view are there. */
export function FeedList({ scroller }: { scroller: RefObject<HTMLDivElement | null> }) {
  const container = useContainer()
  const moments = useWatch(momentProvider, (state) => state.moments)
  const showOptions = useCallback(
    (moment: Moment) => void showMomentOptions(container, moment),
    [container],
  )
  return (
    <Virtualizer data={moments} scrollRef={scroller} startMargin={HEAD_HEIGHT} bufferSize={AHEAD}>
      {(moment) => <MomentCard key={moment.id} moment={moment} onMore={showOptions} />}
    </Virtualizer>
  )
}
