import { type CSSProperties, useState } from 'react'
import { useContainer } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import type { Moment } from '@/domain/moments/Moment'
import { hapticTick } from '@/platform/haptics'
import type { PictureSize } from '@/platform/openPicture'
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
}

/** Width by height. Nobody knows them beforehand, but a photo that was seen has its shape at once. */
const shapes = new Map<string, number>()
const USUAL_SHAPE = 4 / 3

/** The photos of a moment, or its video. A single photo is shown whole, several are squares. */
export function MomentMedia({ moment, most = Number.POSITIVE_INFINITY, foot }: Props) {
  useLanguage()
  const { contentType, mediaUrls, videoThumbnail } = moment
  const [first] = mediaUrls
  const [shape, setShape] = useState(shapes.get(first ?? '') ?? USUAL_SHAPE)
  const container = useContainer()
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
  const keepShape = ({ width, height }: PictureSize) => {
    shapes.set(first, width / height)
    setShape(width / height)
  }
  return (
    <div
      className={count === 1 ? styles.single : styles.grid}
      style={{ '--shape': shape } as CSSProperties}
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
            onLoad={count === 1 ? keepShape : undefined}
          />
          {hidden > 0 && index === most - 1 && <span className={styles.more}>+{hidden}</span>}
        </button>
      ))}
    </div>
  )
}

const photo = { zhCN: '图片 {place}', zhTW: '圖片 {place}', en: 'Photo {place}' }
