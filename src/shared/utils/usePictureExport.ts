import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { hasAlbum, saveToAlbum } from '@/platform/album'
import { canShareFile, isShareLeft, openShareSheet } from '@/platform/share'
import { useOpenCheck } from '@/shared/router/page'

interface Exported {
  /** Without an ending. */
  readonly name: string
  readonly draw: () => Promise<Blob>
  readonly failed: Texts
}

/** Hands the picture of a QR code, which is drawn for it, to the album or to another app; one at a time. */
export function usePictureExport({ name, draw, failed }: Exported) {
  const isOpen = useOpenCheck()
  const [isBusy, setBusy] = useState(false)
  const hand = async (take: (picture: File) => Promise<void>) => {
    if (isBusy) return
    setBusy(true)
    try {
      const picture = await draw()
      if (isOpen()) await take(new File([picture], `${name}.png`, { type: 'image/png' }))
    } catch (error) {
      if (!isShareLeft(error)) {
        console.debug('[Export] Not done:', error)
        if (isOpen()) AppSnackBar.error(localized(failed))
      }
    }
    setBusy(false)
  }
  return {
    isBusy,
    save: () =>
      void hand(async (picture) => {
        await saveToAlbum(picture, name)
        if (hasAlbum() && isOpen()) AppSnackBar.success(localized(saved))
      }),
    /** Absent where the system hands no pictures over. */
    share: canShareFile(new File([], `${name}.png`, { type: 'image/png' }))
      ? () => void hand((picture) => openShareSheet({ files: [picture] }))
      : undefined,
  }
}

const saved = {
  zhCN: '二维码已保存到相册',
  zhTW: '二維碼已儲存到相簿',
  en: 'QR code saved to Photos',
}
