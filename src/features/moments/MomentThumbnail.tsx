import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-image-not-supported'
import styles from './MomentThumbnail.module.css'

/** Pixels of the screen for one of the page. */
const SHARPEST_SCREEN = 4

interface Props {
  source: string
  /** The edge, in pixels. */
  size: number
}

/** A small square picture of a moment, as decoration. */
export function MomentThumbnail({ source, size }: Props) {
  const failure = (
    <span className={styles.broken}>
      <BrokenIcon />
    </span>
  )
  return (
    <span className={styles.picture} style={{ width: size, height: size }} aria-hidden="true">
      <MediaThumbnail
        source={source}
        decodeWidth={size * SHARPEST_SCREEN}
        placeholder={null}
        failure={failure}
      />
    </span>
  )
}
