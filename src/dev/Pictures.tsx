import { useState } from 'react'
import type { LocalFile } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { Button } from '@/shared/widgets/Button'
import { MediaImage } from '@/shared/widgets/media/MediaImage'
import { ZoomArea } from '@/shared/widgets/media/ZoomArea'
import { QrCode } from '@/shared/widgets/QrCode'
import styles from './showComponents.module.css'

const hill =
  'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"><path fill="skyblue" d="M0 0h4v3H0z"/><path fill="seagreen" d="M0 3l2-2 2 2"/></svg>'

export function Pictures() {
  const [file, setFile] = useState<LocalFile>()
  const pick = async () => {
    const [picked] = await pickFiles({ accept: 'image/*' })
    if (picked) setFile(picked)
  }
  return (
    <section>
      <h2>MediaImage, ZoomArea, QrCode</h2>
      <div className={styles.row}>
        <MediaImage source={hill} alt="A hill" width={100} height={100} />
        <MediaImage source={hill} alt="A whole hill" width={100} height={100} fit="contain" />
        <MediaImage source="/uploads/images/missing.jpg" alt="Missing" width={100} height={100} />
        <div style={{ width: 100, height: 100 }}>
          <ZoomArea>
            <MediaImage source={hill} alt="A hill to enlarge" fit="contain" />
          </ZoomArea>
        </div>
        <div style={{ width: 100 }}>
          <QrCode text="Whatever a phone shall read" label="A code" />
        </div>
        {file && <MediaImage source={file.path} alt={file.name} width={100} height={100} />}
        <Button look="outlined" onClick={pick}>
          Your own
        </Button>
      </div>
    </section>
  )
}
