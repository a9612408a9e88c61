import { useEffect, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { momentCommentsProvider } from '@/domain/moments/momentCommentsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import CommentIcon from '~icons/ic/outline-mode-comment'
import { CommentRow } from './CommentRow'
import styles from './CommentSection.module.css'

/** What was said to a moment. */
export function CommentSection({ momentId }: { momentId: string }) {
  useLanguage()
  const provider = momentCommentsProvider(momentId)
  const { comments, status, sending, written } = useWatch(provider)
  const holder = useNotifier(provider)
  const section = useRef<HTMLElement>(null)
  useEffect(() => {
    // Below many photos, nobody would see that it was sent.
    if (sending || written > 0)
      section.current?.querySelector('article')?.scrollIntoView({ block: 'nearest' })
  }, [sending, written])
  const isEmpty = comments.length === 0 && !sending
  return (
    <section ref={section} className={styles.section}>
      <h2 className={styles.heading}>
        <CommentIcon />
        {localized(title)}
        {comments.length > 0 && <span className={styles.count}>{comments.length}</span>}
      </h2>
      {sending && <OnItsWay text={sending} />}
      {comments.map((comment) => (
        <CommentRow key={comment.id} comment={comment} />
      ))}
      {isEmpty && status === 'loading' && <LoadingState />}
      {status === 'failed' && (
        <ErrorState message={localized(notLoaded)} onRetry={() => void holder.load()} />
      )}
      {isEmpty && status === 'ready' && (
        <SocialEmptyState
          icon={<CommentIcon />}
          title={localized(nothing)}
          subtitle={localized(invitation)}
        />
      )}
    </section>
  )
}

/** The user's own words, before the server has them. */
function OnItsWay({ text }: { text: string }) {
  const user = useWatch(authServiceProvider, (session) => session.user)
  if (!user) return null
  const comment = {
    id: '',
    userId: user.id,
    userName: user.nickname || user.username,
    userAvatar: user.avatar,
    content: text,
    createdAt: new Date(),
  }
  return (
    <div className={styles.onItsWay}>
      <CommentRow comment={comment} />
    </div>
  )
}

const title = { zhCN: '评论', zhTW: '評論', en: 'Comments' }
const nothing = { zhCN: '暂无评论', zhTW: '暫無評論', en: 'No comments yet' }
const invitation = { zhCN: '快来抢沙发~', zhTW: '快來搶沙發~', en: 'Be the first to comment' }
const notLoaded = {
  zhCN: '评论加载失败',
  zhTW: '評論載入失敗',
  en: 'Comments could not be loaded.',
}
