import { useWatch } from '@/core/container/react'
import type { Moment } from '@/domain/moments/Moment'
import { isLeaving } from '@/domain/moments/MomentState'
import { momentProvider } from '@/domain/moments/momentProvider'
import { Spinner } from '@/shared/widgets/Spinner'
import MoreIcon from '~icons/ic/round-more-horiz'

/** Three dots on the button for the options of a moment, which turn into a wait for what was chosen. */
export function OptionsSign({ moment }: { moment: Moment }) {
  const isWaiting = useWatch(momentProvider, (feed) => isLeaving(feed, moment))
  return isWaiting ? <Spinner size={20} /> : <MoreIcon />
}
