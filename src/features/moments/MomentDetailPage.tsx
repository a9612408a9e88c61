import { useEffect, useRef, useState } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Moment } from '@/domain/moments/Moment'
import { currentMoment, isGone } from '@/domain/moments/MomentState'
import { momentCommentsProvider } from '@/domain/moments/momentCommentsProvider'
import { momentProvider } from '@/domain/moments/momentProvider'
import { useClose } from '@/shared/router/page'
import { IconButton } from '@/shared/widgets/IconButton'
import { Page } from '@/shared/widgets/Page'
import CommentIcon from '~icons/ic/outline-mode-comment'
import { ActionButton } from './card/ActionButton'
import { LikeButton } from './card/LikeButton'
import { ShareButton } from './card/ShareButton'
import { countTexts } from './countTexts'
import { CommentBar } from './detail/CommentBar'
import { CommentSection } from './detail/CommentSection'
import { LikeBurst } from './detail/LikeBurst'
import { TimelineEntry } from './layout/TimelineEntry'
import styles from './MomentDetailPage.module.css'
import { MomentMedia } from './media/MomentMedia'
import { OptionsSign } from './options/OptionsSign'
import { showMomentOptions } from './options/showMomentOptions'

interface Props {
  moment: Moment
  /** The user has come to say something. */
  writes?: boolean
}

/** One moment with its comments. */
export function MomentDetailPage({ moment: given, writes = false }: Props) {
  useLanguage()
  const container = useContainer()
  const close = useClose()
  const moment = useWatch(momentProvider, (state) => currentMoment(state, given))
  const isInFeed = useWatch(momentProvider, ({ moments }) =>
    moments.some(({ id }) => id === given.id),
  )
  const written = useWatch(momentCommentsProvider(given.id), (state) => state.written)
  const [likes, setLikes] = useState(0)
  const field = useRef<HTMLTextAreaElement>(null)
  const write = () => field.current?.focus()
  useEffect(() => {
    if (writes) field.current?.focus()
  }, [writes])

  const [wasGone] = useState(() => isGone(container.read(momentProvider), given))
  useEffect(
    () =>
      container.listen(
        momentProvider,
        (feed) => isGone(feed, given),
        (isGoneNow) => isGoneNow !== wasGone && close(),
        // The server may have said so before the page was ready to hear it.
        { immediately: true },
      ),
    [container, given, close, wasGone],
  )

  const showOptions = async () => {
    if (await showMomentOptions(container, moment)) close()
  }
  const { likeCount } = moment
  const commentCount = moment.commentCount + (isInFeed ? 0 : written)
  const more = (
    <IconButton
      icon={<OptionsSign moment={moment} />}
      label={text('more')}
      aria-haspopup="dialog"
      onClick={() => void showOptions()}
    />
  )
  const actions = (
    <div className={styles.actions}>
      <LikeButton
        moment={moment}
        shown={likeCount > 0 ? String(likeCount) : localized(countTexts.likes)}
        onLiked={() => setLikes(likes + 1)}
      />
      <ActionButton
        icon={<CommentIcon />}
        label={localized(countTexts.comments)}
        shown={commentCount > 0 ? String(commentCount) : localized(countTexts.comments)}
        onClick={write}
      />
      <ShareButton moment={moment} hasLabel />
    </div>
  )
  return (
    <div className={styles.page}>
      <Page title={localized(title)} footer={<CommentBar momentId={given.id} field={field} />}>
        <TimelineEntry
          moment={moment}
          media={<MomentMedia moment={moment} foot="number" />}
          info={more}
          actions={actions}
        />
        <CommentSection momentId={given.id} />
      </Page>
      {likes > 0 && <LikeBurst key={likes} />}
    </div>
  )
}

const title = { zhCN: '动态详情', zhTW: '動態詳情', en: 'Moment Details' }
