import { useWatch } from '@/core/container/react'
import { fill, localized } from '@/core/i18n/localized'
import type { PublishingStep } from '@/domain/moments/publishing/MomentPublisher'
import { momentPublisherProvider } from '@/domain/moments/publishing/momentPublisherProvider'
import { Spinner } from '@/shared/widgets/Spinner'
import { useComposing } from './Composing'
import { showWhole } from './showWhole'
import styles from './UploadingStatus.module.css'

/** How far the photos or the video have come. */
export function UploadingStatus() {
  const { kind } = useComposing()
  const step = useWatch(momentPublisherProvider(kind))
  const status = step && textOf(step)
  return (
    <div role="status">
      {status && (
        <p ref={showWhole} className={styles.status}>
          <Spinner size={18} />
          {status}
        </p>
      )}
    </div>
  )
}

function textOf(step: PublishingStep): string | undefined {
  if (step.name === 'photos') return fill(localized(photos), { ...step })
  if (step.name === 'cover') return localized(cover)
  return step.name === 'video' ? localized(video) : undefined
}

const photos = {
  zhCN: '正在上传图片 ({number}/{count})...',
  zhTW: '正在上傳圖片 ({number}/{count})...',
  en: 'Uploading images ({number}/{count})...',
}
const cover = { zhCN: '正在上传缩略图...', zhTW: '正在上傳縮圖...', en: 'Uploading thumbnail...' }
const video = { zhCN: '正在上传视频...', zhTW: '正在上傳影片...', en: 'Uploading video...' }
