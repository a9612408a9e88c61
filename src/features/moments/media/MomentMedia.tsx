import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import type { Moment } from '@/domain/moments/Moment'
import { hapticTick } from '@/platform/haptics'
import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-broken-image'
import { MomentVideoCover } from '../MomentVideoCover'
import styles from './MomentMedia.module.css'
import { openMomentPhotos } from './openMomentPhotos'

interface Props {
  moment: Moment
  /** How many photos are drawn; the last one tells how many more there are. */
  most?: number
  /** Of the page that shows a photo as large as the screen. */
  foot: 'dots' | 'number'
  /** A single photo takes its own shape when it is there. */
  isReshaped?: boolean
}

/**
 * The photos of a moment, or its video. Nobody knows the sizes beforehand: in a list all places are
 * square from the start, so that no row moves when a picture comes.
 */
export function MomentMedia(props: Props) {
  const { moment, most = Number.POSITIVE_INFINITY, foot, isReshaped = false } = props
  useLanguage()
  const [ratio, setRatio] = useState(1)
  const container = useContainer()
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
  const open = (index: number) => {
    hapticTick('selection')
    openMomentPhotos(container, mediaUrls, index, foot)
  }
  const hidden = mediaUrls.length - most
  const count = mediaUrls.length
  return (
    <div
      className={count === 1 ? styles.single : styles.grid}
      style={count === 1 ? { aspectRatio: ratio } : undefined}
    >
      {mediaUrls.slice(0, most).map((source, index) => (
        <button
          key={`${index} ${source}`}
          type="button"
          className={styles.photo}
          aria-label={fill(localized(photo), { place: `${index + 1} / ${count}` })}
          onClick={() => open(index)}
        >
          <MediaThumbnail
            source={source}
            decodeWidth={480}
            placeholder={null}
            failure={<BrokenIcon />}
            onLoad={isReshaped ? ({ width, height }) => setRatio(width / height) : undefined}
          />
          {hidden > 0 && index === most - 1 && <span className={styles.more}>+{hidden}</span>}
        </button>
      ))}
    </div>
  )
}

const photo = { zhCN: '图片 {place}', zhTW: '圖片 {place}', en: 'Photo {place}' }
