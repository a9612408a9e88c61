import type { Ref } from 'react'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import styles from './CoverPicture.module.css'

/** A cover, as large as its place; without a picture, the default one. */
export function CoverPicture(props: { picture: string | undefined; ref?: Ref<HTMLSpanElement> }) {
  const { picture, ref } = props
  return (
    <span ref={ref} className={styles.cover}>
      {picture && <MediaImage source={picture} placeholder={null} failure={null} />}
    </span>
  )
}
