import { text } from '@/core/i18n/text'
import type { Moment } from '@/domain/moments/Moment'
import { momentCovers } from '@/domain/moments/momentCovers'
import { Excerpt } from '@/shared/widgets/Excerpt'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './MomentRow.module.css'
import { MomentThumbnail } from './MomentThumbnail'

export function MomentRow({ moment, onTap }: { moment: Moment; onTap: () => void }) {
  const { content, contentType, createdAt } = moment
  const [cover] = momentCovers(moment)
  const date = [createdAt.getFullYear(), createdAt.getMonth() + 1, createdAt.getDate()]
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {cover && <MomentThumbnail source={cover} size={64} />}
      <span className={styles.texts}>
        {content && <Excerpt className={styles.content} text={content} />}
        {contentType === 'video' && <span>[{text('video')}]</span>}
        <span className={styles.date}>{date.join('.')}</span>
      </span>
      <ChevronIcon className={styles.chevron} />
    </button>
  )
}
