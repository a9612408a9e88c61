import { useState } from 'react'
import ReactCrop, { type PercentCrop } from 'react-image-crop'
import 'react-image-crop/dist/ReactCrop.css'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose, useOpenCheck } from '@/shared/router/page'
import { AppBar } from '../AppBar'
import { Button } from '../Button'
import page from './CropDialog.module.css'
import { type Area, cutPicture } from './cutPicture'
import styles from './FreeCropPage.module.css'
import { frameLabels } from './frameLabels'
import { useAddress } from './useAddress'

/** The first frame, as a part of the picture's shorter side. */
const FIRST_FRAME = 0.95
/** Pixels of the screen; a smaller frame cannot be taken hold of. */
const SMALLEST = 32

export interface FreeCropping {
  picture: Blob
  title: string
  /** On the button that ends it. */
  done: string
}

/** A black page on which a frame of any shape is drawn over a picture. Closes with what lies in it. */
export function FreeCropPage({ picture, title, done }: FreeCropping) {
  useLanguage()
  const close = useClose<Blob | Error>()
  const isOpen = useOpenCheck()
  const address = useAddress(picture)
  const [image, setImage] = useState<HTMLImageElement>()
  const [frame, setFrame] = useState<PercentCrop>()
  const [isCutting, setCutting] = useState(false)

  const cut = async () => {
    if (!image || !frame) return
    setCutting(true)
    try {
      const type = picture.type === 'image/jpeg' ? picture.type : 'image/png'
      const result = await cutPicture(address, areaOf(frame, image), type)
      if (isOpen()) close(result)
    } catch (error) {
      if (isOpen()) close(new Error('Not cut', { cause: error }))
    }
  }

  return (
    <div className={page.page}>
      <AppBar
        title={title}
        leading={
          <button type="button" className={page.cancel} onClick={() => close()}>
            {text('cancel')}
          </button>
        }
        actions={
          <Button className={page.save} busy={isCutting} disabled={!frame} onClick={cut}>
            {done}
          </Button>
        }
      />
      <div className={styles.area}>
        <ReactCrop
          className={styles.crop}
          crop={frame}
          onChange={(_, percent) => setFrame(percent)}
          minWidth={SMALLEST}
          minHeight={SMALLEST}
          keepSelection
          disabled={isCutting}
          ariaLabels={frameLabels()}
        >
          <img
            src={address}
            alt=""
            style={image && { width: widthOf(image) }}
            onLoad={({ currentTarget }) => {
              setImage(currentTarget)
              setFrame(firstFrame(currentTarget))
            }}
            onError={() => close(new Error('No picture'))}
          />
        </ReactCrop>
      </div>
    </div>
  )
}

/** As large as there is room, however small the picture is. */
const widthOf = ({ naturalWidth, naturalHeight }: HTMLImageElement) =>
  `min(100cqw, ${(100 * naturalWidth) / naturalHeight}cqh)`

/** A square in the middle. */
function firstFrame({ naturalWidth, naturalHeight }: HTMLImageElement): PercentCrop {
  const side = 100 * FIRST_FRAME * Math.min(naturalWidth, naturalHeight)
  const width = side / naturalWidth
  const height = side / naturalHeight
  return { unit: '%', x: (100 - width) / 2, y: (100 - height) / 2, width, height }
}

function areaOf(frame: PercentCrop, { naturalWidth, naturalHeight }: HTMLImageElement): Area {
  return {
    x: (frame.x * naturalWidth) / 100,
    y: (frame.y * naturalHeight) / 100,
    width: (frame.width * naturalWidth) / 100,
    height: (frame.height * naturalHeight) / 100,
  }
}
