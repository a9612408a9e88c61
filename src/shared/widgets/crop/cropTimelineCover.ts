import { localized } from '@/core/i18n/localized'
import { openCropDialog } from './openCropDialog'

/** Lets the user cut a picture to 16:9; answers nothing when the user cancels. */
export function cropTimelineCover(picture: Blob, title: string): Promise<Blob | undefined> {
  const hint = localized({
    zhCN: '拖动和缩放来调整封面',
    zhTW: '拖曳和縮放來調整封面',
    en: 'Drag and zoom to adjust the cover',
  })
  return openCropDialog(
    { picture, title, hint, aspect: 16 / 9, finish: (cropped) => cropped },
    'fade',
  )
}
