import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { UploadService } from '@/domain/media/UploadService'
import { pickPicture } from '@/features/mediaPicker/pickMedia'
import { useOpenCheck } from '@/shared/router/page'
import { rechargeTexts } from './rechargeTexts'

/** The screenshot that proves a payment; it is sent as soon as it is chosen. */
export function useProof() {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [url, setUrl] = useState<string>()
  const [isUploading, setUploading] = useState(false)
  const pick = async () => {
    const picture = await pickPicture()
    if (!picture || !isOpen()) return
    setUploading(true)
    const stored = await new UploadService(container.read(apiClientProvider)).uploadImage(picture)
    if (!isOpen()) return
    setUploading(false)
    if (stored) setUrl(stored)
    else AppSnackBar.error(localized(rechargeTexts.uploadFailed))
  }
  return { url, isUploading, pick, remove: () => setUrl(undefined) }
}
