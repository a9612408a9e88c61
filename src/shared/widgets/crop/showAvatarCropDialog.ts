import { localized } from '@/core/i18n/localized'
import { localFiles } from '@/platform/localFiles'
import { topmostPage } from '@/shared/router/topmostPage'
import { openCropDialog } from './openCropDialog'

/**
 * Lets the user cut a picked picture to a square. Answers the path of the new file, or nothing when
 * the user cancels or the file cannot be read.
 * @param picture the file's content, when it has been read already
 */
export async function showAvatarCropDialog(
  path: string,
  title: string,
  picture?: Blob,
): Promise<string | undefined> {
  const asking = topmostPage.current()
  const content = picture ?? (await readFile(path))
  const isStillShown = !asking || asking.navigator.routes.includes(asking)
  if (!content || !isStillShown) return undefined
  const hint = localized({
    zhCN: '拖动和缩放来调整头像',
    zhTW: '拖曳和縮放來調整頭像',
    en: 'Drag and zoom to adjust the avatar',
  })
  return openCropDialog(
    { picture: content, title, hint, aspect: 1, finish: saveCroppedFile },
    'modal',
  )
}

async function readFile(path: string): Promise<Blob | undefined> {
  try {
    const file = await localFiles.open(path)
    if (!file) throw new Error('No such file')
    return await file.blob()
  } catch (error) {
    console.debug('Failed to read file:', error)
    return undefined
  }
}

/** The server goes by the name's ending, though the content is PNG. */
function saveCroppedFile(cropped: Blob): string {
  return localFiles.keep(cropped, `cropped_avatar_${Date.now()}.jpg`).path
}
