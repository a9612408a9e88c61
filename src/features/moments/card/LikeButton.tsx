import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Moment } from '@/domain/moments/Moment'
import { isGone } from '@/domain/moments/MomentState'
import { momentProvider } from '@/domain/moments/momentProvider'
import { hapticTick } from '@/platform/haptics'
import LikedIcon from '~icons/ic/round-favorite'
import LikeIcon from '~icons/ic/round-favorite-border'
import { ActionButton } from './ActionButton'

interface Props {
  /** As it is now. */
  moment: Moment
  /** Beside the heart. */
  shown: string
  onLiked?: () => void
}

export function LikeButton({ moment, shown, onLiked }: Props) {
  const container = useContainer()
  const { isLiked } = moment
  const toggle = async () => {
    hapticTick('selection')
    if (!isLiked) onLiked?.()
    const moments = container.notifier(momentProvider)
    const isTaken = await moments.toggleLike(moment)
    const isKnown = moments.mounted && !isGone(moments.state, moment)
    if (!isTaken && isKnown) AppSnackBar.show(text('operation_failed'))
  }
  return (
    <ActionButton
      icon={isLiked ? <LikedIcon /> : <LikeIcon />}
      label={localized(like)}
      shown={shown}
      aria-pressed={isLiked}
      onClick={() => void toggle()}
    />
  )
}

const like = { zhCN: '点赞', zhTW: '點讚', en: 'Like' }
