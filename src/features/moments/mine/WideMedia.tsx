import type { Moment } from '@/domain/moments/Moment'
import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-image'
import { MomentThumbnail } from '../MomentThumbnail'
import { MomentVideoCover } from '../MomentVideoCover'
import styles from './WideMedia.module.css'

const MOST_PHOTOS = 4

/** The photos or the video of a moment, as wide as its card. */
export function WideMedia({ moment }: { moment: Moment }) {
  const { contentType, mediaUrls, videoThumbnail } = moment
  const [first] = mediaUrls
  if (!first) return null
  if (contentType === 'video') {
    return (
      <div className={styles.video}>
        <MomentVideoCover source={first} cover={videoThumbnail} />
      </div>
    )
  }
  if (mediaUrls.length === 1) {
    const nothing = <BrokenIcon />
    return (
      <div className={styles.photo}>
        <MediaThumbnail source={first} decodeWidth={1280} placeholder={nothing} failure={nothing} />
      </div>
    )
  }
  const hidden = mediaUrls.length - MOST_PHOTOS
  return (
    <div className={styles.photos}>
      {mediaUrls.slice(0, MOST_PHOTOS).map((source, index) => (
        <MomentThumbnail key={`${index} ${source}`} source={source} size={100} />
      ))}
      {hidden > 0 && <span className={styles.more}>+{hidden}</span>}
    </div>
  )
}
