import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { ImageCompressUtil } from '@/core/utils/ImageCompressUtil'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { UploadService } from '@/domain/media/UploadService'
import { pickPicture } from '@/features/mediaPicker/pickMedia'
import { readChosenMedia } from '@/features/mediaPicker/readChosenMedia'
import { useOpenCheck } from '@/shared/router/page'
import { rechargeTexts } from './rechargeTexts'

/** A long screenshot stays readable. */
const LONGEST_SIDE = 4_096
const QUALITY = 0.8

/** The screenshot that proves a payment; it is sent as soon as it is chosen. */
export function useProof() {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [url, setUrl] = useState<string>()
  const [isUploading, setUploading] = useState(false)
  const pick = async () => {
    const picture = await pickPicture()
    const chosen = picture && (await readChosenMedia(picture))
    if (!chosen || !isOpen()) return
    setUploading(true)
    const photo = await ImageCompressUtil.limitSides(chosen.file, LONGEST_SIDE, QUALITY)
    const uploads = new UploadService(container.read(apiClientProvider))
    const { data: stored } = await uploads.uploadImage(photo)
    if (!isOpen()) return
    setUploading(false)
    if (stored) setUrl(stored)
    else AppSnackBar.error(localized(rechargeTexts.uploadFailed))
  }
  return { url, isUploading, pick, remove: () => setUrl(undefined) }
}
