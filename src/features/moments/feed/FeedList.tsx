import { type RefObject, useCallback, useState } from 'react'
import { Virtualizer } from 'virtua'
import { useContainer, useWatch } from '@/core/container/react'
import type { Moment } from '@/domain/moments/Moment'
import { momentProvider } from '@/domain/moments/momentProvider'
import { MomentCard } from '../card/MomentCard'
import { showMomentOptions } from '../options/showMomentOptions'
import { feedRows } from './feedRows'

/** Pixels before and after what is seen in which cards are drawn: pictures come before they are needed. */
const AHEAD = 1_200

interface Props {
  scroller: RefObject<HTMLDivElement | null>
  /** Pixels above it that scroll along. */
  start: number
}

/** However long the feed is, only the cards near the view are there. */
export function FeedList({ scroller, start }: Props) {
  const container = useContainer()
  const moments = useWatch(momentProvider, (state) => state.moments)
  const { rows, hasNews } = useFeedRows(moments)
  const showOptions = useCallback(
    (moment: Moment) => void showMomentOptions(container, moment),
    [container],
  )
  /** Whoever is at the top sees what comes there; the others stay where they are. */
  const isReading = () => (scroller.current?.scrollTop ?? 0) > start
  return (
    <Virtualizer
      data={rows}
      shift={hasNews && isReading()}
      scrollRef={scroller}
      startMargin={start}
      bufferSize={AHEAD}
    >
      {({ id, moment }) =>
        moment ? <MomentCard key={id} moment={moment} onMore={showOptions} /> : <div key={id} />
      }
    </Virtualizer>
  )
}

/** `hasNews`: they begin with more than before. */
function useFeedRows(moments: readonly Moment[]) {
  const [shown, setShown] = useState({ moments, rows: feedRows([], moments), hasNews: false })
  if (shown.moments === moments) return shown
  const rows = feedRows(shown.rows, moments)
  const hasNews = rows.findIndex(({ id }) => id === shown.rows[0]?.id) > 0
  const next = { moments, rows, hasNews }
  setShown(next)
  return next
}
