import { MediaImage } from '@/shared/widgets/media/MediaImage'
import styles from './CoverPicture.module.css'

/** A cover, as large as its place; without a picture, the default one. */
export function CoverPicture({ picture }: { picture: string | undefined }) {
  return (
    <span className={styles.cover}>
      {picture && <MediaImage source={picture} placeholder={null} failure={null} />}
    </span>
  )
}
