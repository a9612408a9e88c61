import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { hapticTick } from '@/platform/haptics'
import { useTopCheck } from '@/shared/router/page'
import { showQuickActions } from '@/shared/widgets/showQuickActions'
import PhotosIcon from '~icons/ic/outline-photo-library'
import VideoIcon from '~icons/ic/outline-videocam'
import { type MomentComposeKind, openMomentComposer } from '../openMomentComposer'

/** Asks what shall be posted, where the server lets people post at all. */
export function useCompose(): (button: HTMLElement) => Promise<void> {
  const container = useContainer()
  const isOnTop = useTopCheck()
  return async (button) => {
    hapticTick('selection')
    const settings = container.read(systemSettingsServiceProvider)
    const { enableMomentPost } = await settings.getSettings({ forceRefresh: true })
    if (!isOnTop()) return
    if (!enableMomentPost) return AppSnackBar.show(localized(texts.closed))
    const kind = await showQuickActions<MomentComposeKind>(button, [
      { key: 'photos', icon: <PhotosIcon />, label: localized(texts.photos) },
      { key: 'video', icon: <VideoIcon />, label: localized(texts.video) },
    ])
    if (kind) await openMomentComposer(kind)
  }
}

const texts = {
  closed: {
    zhCN: '管理员已关闭朋友圈发布，仅支持浏览',
    zhTW: '廣場發佈功能已關閉，僅支援瀏覽',
    en: 'Posting is disabled. Browse only.',
  },
  photos: { zhCN: '发布图文', zhTW: '發佈圖文', en: 'Post text or photos' },
  video: { zhCN: '发布视频', zhTW: '發佈影片', en: 'Post video' },
}
