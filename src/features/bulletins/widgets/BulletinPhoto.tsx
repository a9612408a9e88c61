import { useState } from 'react'
import BrokenIcon from '~icons/ic/outline-broken-image'
import { MediaImage } from '../../../shared/widgets/media/MediaImage'
import styles from './BulletinBody.module.css'

/** A picture of a bulletin, as wide as the text and in its own proportions. */
export function BulletinPhoto({ source }: { source: string }) {
  const [ratio, setRatio] = useState(4 / 3)
  return (
    <span className={styles.photo} style={{ aspectRatio: ratio }}>
      <MediaImage
        source={source}
        failure={<BrokenIcon />}
        onLoad={({ width, height }) => setRatio(width / height)}
      />
    </span>
  )
}
