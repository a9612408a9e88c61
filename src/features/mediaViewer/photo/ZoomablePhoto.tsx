import { useRef, useState } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { isStoredPicture, pictureProvider } from '@/domain/media/pictureProvider'
import { useClose } from '@/shared/router/page'
import type { Pinch } from '@/shared/widgets/media/followPinch'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import { ZoomArea } from '@/shared/widgets/media/ZoomArea'
import { Spinner } from '@/shared/widgets/Spinner'
import { PullStage } from '../stage/PullStage'
import styles from './ZoomablePhoto.module.css'
import { ZoomButtons } from './ZoomButtons'

interface Props {
  source: string
  /** Read out by screen readers. */
  name: string
  /** Shown until the photo itself is there. */
  thumbnail?: string
  /** Of the photo, in any unit. */
  width?: number
  height?: number
  /** False for what must leave nothing on the disk. */
  cache?: boolean
  onStep?: (direction: -1 | 1) => void
}

const MAX_SCALE = 32
/** Width by height. */
const TALL = 0.75
/** The second tap of a hasty hand must not close what the first one has opened; milliseconds. */
const TAPS_COUNT_AFTER = 600

/** A photo on black: fingers enlarge it, pull it away or turn to the next one, and a tap closes it. */
export function ZoomablePhoto(props: Props) {
  useLanguage()
  const { source, name, thumbnail, width = 0, height = 0, cache = true, onStep } = props
  const close = useClose()
  const zoom = useRef<Pick<Pinch, 'zoomBy'>>(null)
  const scale = useRef(1)
  const [openedAt] = useState(() => performance.now())
  const [ratio, setRatio] = useState(width > 0 && height > 0 ? width / height : undefined)
  const isTall = ratio !== undefined && ratio < TALL
  return (
    <>
      <PullStage
        canSwipe={() => scale.current === 1}
        // A long screenshot is narrower than its place: it is read, not thrown about.
        canPull={(stage) => !isTall || ratio >= stage.clientWidth / stage.clientHeight}
        onStep={onStep}
      >
        <ZoomArea
          ref={zoom}
          maxScale={MAX_SCALE}
          ratio={ratio}
          onScale={(next) => {
            scale.current = next
          }}
          onTap={(timeStamp) => timeStamp - openedAt > TAPS_COUNT_AFTER && close()}
        >
          {thumbnail && thumbnail !== source && (
            <div className={styles.preview}>
              <MediaImage
                source={thumbnail}
                fit="contain"
                cache={cache}
                placeholder=""
                failure=""
              />
            </div>
          )}
          <MediaImage
            source={source}
            alt={name}
            fit="contain"
            cache={cache}
            retryLabel={localized(unavailable)}
            onLoad={(size) => setRatio(size.width / size.height)}
          />
        </ZoomArea>
      </PullStage>
      {isStoredPicture(source) && <StillLoading source={source} cache={cache} />}
      {isTall && <ZoomButtons onZoom={(by) => zoom.current?.zoomBy(by)} />}
    </>
  )
}

/** A sign that the smaller copy, which is seen meanwhile, is not all. */
function StillLoading({ source, cache }: { source: string; cache: boolean }) {
  const isLoading = useWatch(
    pictureProvider({ source, cache }),
    ({ status }) => status === 'loading',
  )
  if (!isLoading) return null
  return (
    <div className={styles.loading}>
      <Spinner size={18} />
    </div>
  )
}

const unavailable = {
  zhCN: '图片加载失败，点击重试',
  zhTW: '圖片載入失敗，點擊重試',
  en: 'Image unavailable. Tap to retry',
}
