import type { Comment } from '@/domain/moments/Comment'
import { timeAgo } from '@/domain/moments/timeAgo'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { useOpenAuthor } from '../useOpenAuthor'
import styles from './CommentRow.module.css'

export function CommentRow({ comment }: { comment: Comment }) {
  const openAuthor = useOpenAuthor(comment)
  const { userId, userName, userAvatar, content, createdAt } = comment
  return (
    <article className={styles.row} aria-label={userName}>
      <button
        type="button"
        className={styles.avatar}
        tabIndex={-1}
        aria-hidden="true"
        onClick={openAuthor}
      >
        <AvatarWidget name={userName} avatarUrl={userAvatar} userId={userId} size={36} />
      </button>
      <div className={styles.column}>
        <div className={styles.head}>
          <button type="button" className={styles.name} onClick={openAuthor}>
            {userName}
          </button>
          <time className={styles.time} dateTime={createdAt.toISOString()}>
            {timeAgo(createdAt, 'comment')}
          </time>
        </div>
        <AnimatedEmojiText className={styles.text} text={content} emojiSize={20} />
      </div>
    </article>
  )
}
