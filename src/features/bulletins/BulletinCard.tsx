import type { Bulletin } from '@/domain/bulletins/Bulletin'
import { bulletinDate } from '@/domain/bulletins/bulletinDate'
import { useNavigator } from '@/shared/router/page'
import { clampLines } from '@/shared/utils/clampLines'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import BrokenIcon from '~icons/ic/outline-broken-image'
import styles from './BulletinCard.module.css'
import { BulletinPage } from './BulletinPage'

export function BulletinCard({ bulletin }: { bulletin: Bulletin }) {
  const navigator = useNavigator()
  const { title, createdAt, images } = bulletin
  const summary = bulletin.summary || bulletin.content
  return (
    <button
      type="button"
      className={styles.card}
      onClick={() => void navigator.push(<BulletinPage bulletin={bulletin} />)}
    >
      {images[0] && (
        <span className={styles.picture}>
          <MediaImage source={images[0]} fit="contain" failure={<BrokenIcon />} />
        </span>
      )}
      <span className={styles.texts}>
        <span className={styles.title}>{title}</span>
        {createdAt && <span className={styles.date}>{bulletinDate(createdAt)}</span>}
        {summary && (
          <span className={styles.summary} style={clampLines(3)}>
            {summary}
          </span>
        )}
      </span>
    </button>
  )
}
