import { useState } from 'react'
import { localFiles } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { Button } from '@/shared/widgets/Button'
import { cropTimelineCover } from '@/shared/widgets/crop/cropTimelineCover'
import { showAvatarCropDialog } from '@/shared/widgets/crop/showAvatarCropDialog'
import styles from './showComponents.module.css'

export function Cropping() {
  const [result, setResult] = useState<string>()
  const show = (cropped: Blob | undefined) => cropped && setResult(URL.createObjectURL(cropped))
  const cropAvatar = async () => {
    const [picked] = await pickFiles({ accept: 'image/*' })
    const path = picked && (await showAvatarCropDialog(picked.path, 'Crop Avatar'))
    const cropped = path ? await localFiles.open(path) : undefined
    show(await cropped?.blob())
  }
  const cropCover = async () => {
    const [picked] = await pickFiles({ accept: 'image/*' })
    show(picked && (await cropTimelineCover(await picked.blob(), 'Crop cover')))
  }
  return (
    <section>
      <h2>showAvatarCropDialog, cropTimelineCover</h2>
      <div className={styles.row}>
        <Button look="outlined" onClick={cropAvatar}>
          Avatar
        </Button>
        <Button look="outlined" onClick={cropCover}>
          Cover
        </Button>
        {result && <img src={result} alt="Result" height={64} />}
      </div>
    </section>
  )
}
