import { AppBar } from '@/shared/widgets/AppBar'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import { ZoomArea } from '@/shared/widgets/media/ZoomArea'
import styles from './BulletinPhotoPage.module.css'

/** A whole picture on black. */
export function BulletinPhotoPage({ source }: { source: string }) {
  return (
    <div className={styles.page}>
      <AppBar />
      <ZoomArea>
        <MediaImage source={source} fit="contain" />
      </ZoomArea>
    </div>
  )
}
