import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'

/** Lets the user choose up to so many photos of this device. */
export async function pickPhotos(most: number): Promise<readonly LocalFile[]> {
  const files = await pickFiles({ accept: 'image/*', multiple: most > 1 })
  if (files.length > most) AppSnackBar.show(fill(localized(upTo), { count: most }))
  for (const { path } of files.slice(most)) void localFiles.remove(path)
  return files.slice(0, most)
}

/** None when the choice was cancelled. */
export const pickVideo = (): Promise<readonly LocalFile[]> => pickFiles({ accept: 'video/*' })

const upTo = {
  zhCN: '最多选择 {count} 个',
  zhTW: '最多選擇 {count} 個',
  en: 'You can select up to {count}',
}
