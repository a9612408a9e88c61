import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { hasPhotoLibrary, photoLibrary } from '@/platform/photoLibrary'
import { pickFiles } from '@/platform/pickFiles'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { selectUpTo } from './library/selectUpTo'

const AlbumPicker = lazyView(async () => (await import('./library/AlbumPicker')).AlbumPicker)

/** Lets the user choose up to so many photos out of the albums of this device. */
export async function pickPhotos(most: number): Promise<readonly LocalFile[]> {
  if (hasPhotoLibrary()) return pickFromAlbums('images', most)
  const files = await pickFiles({ accept: 'image/*', multiple: most > 1 })
  // The system's dialog knows no limit.
  if (files.length > most) AppSnackBar.show(fill(localized(selectUpTo), { count: most }))
  for (const { path } of files.slice(most)) void localFiles.remove(path)
  return files.slice(0, most)
}

/** One at most. */
export async function pickVideo(): Promise<readonly LocalFile[]> {
  return hasPhotoLibrary() ? pickFromAlbums('videos', 1) : pickFiles({ accept: 'video/*' })
}

async function pickFromAlbums(
  content: 'images' | 'videos',
  most: number,
): Promise<readonly LocalFile[]> {
  const { top } = rootNavigator
  const hasAccess = await photoLibrary.requestFullAccess(content)
  // The same tap came twice, or the user has gone elsewhere meanwhile.
  if (rootNavigator.top !== top) return []
  if (!hasAccess) {
    AppSnackBar.show(localized(noAccess[content]))
    return []
  }
  const page = <AlbumPicker content={content} most={most} />
  return (await rootNavigator.push<readonly LocalFile[]>(page, { transition: 'modal' })) ?? []
}

const noAccess = {
  images: {
    zhCN: '需要相册权限才能选择图片',
    zhTW: '需要相簿權限才能選擇圖片',
    en: 'Photo library permission is required to select images',
  },
  videos: {
    zhCN: '需要相册权限才能选择视频',
    zhTW: '需要相簿權限才能選擇影片',
    en: 'Photo library permission is required to select videos',
  },
}
