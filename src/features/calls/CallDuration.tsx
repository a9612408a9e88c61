import { useCallback, useSyncExternalStore } from 'react'
import { localized } from '@/core/i18n/localized'
import { durationText } from '@/core/utils/durationText'

/** More would need a third digit for the hours. */
const LONGEST_MS = 359_999_000
/** Often enough that no second is left out. */
const LOOK_EVERY_MS = 250

/** How long the two have been talking, by the clock. */
export function CallDuration({ since }: { since: Date | undefined }) {
  const shown = useSyncExternalStore(
    everyMoment,
    useCallback(() => durationText(timeSince(since)), [since]),
  )
  return (
    <span role="timer" aria-label={localized(spoken) + shown}>
      {shown}
    </span>
  )
}

function timeSince(moment: Date | undefined): number {
  const passed = moment ? Date.now() - moment.getTime() : 0
  return Math.min(Math.max(passed, 0), LONGEST_MS)
}

function everyMoment(changed: () => void): () => void {
  const clock = setInterval(changed, LOOK_EVERY_MS)
  return () => clearInterval(clock)
}

const spoken = { zhCN: '通话时长 ', zhTW: '通話時長 ', en: 'Call duration ' }
