import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { extensionOf, mimeTypeOf } from '@/domain/messages/sending/mimeTypeOf'
import { messageFiles } from '@/domain/storage/messageFiles'
import { mediaPageOptions } from '@/features/mediaViewer/mediaPageOptions'
import { localFiles } from '@/platform/localFiles'
import { openFileOutside } from '@/platform/openFileOutside'
import { readPictureSize } from '@/platform/readPictureSize'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { showFileOptions } from './showFileOptions'

const PhotoFilePage = lazyView(
  async () => (await import('@/features/mediaViewer/PhotoFilePage')).PhotoFilePage,
)

const pictures = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp']

/** Besides those that messages tell of. */
const types = new Map([
  ['txt', 'text/plain;charset=utf-8'],
  ['mp3', 'audio/mpeg'],
  ['m4a', 'audio/mp4'],
  ['wav', 'audio/wav'],
  ['webm', 'video/webm'],
])

/** Shows a file as well as this device can; any other can be handed on. Call it soon after a tap. */
export async function openFile(file: File): Promise<void> {
  const extension = extensionOf(file.name)
  if (pictures.includes(extension)) return showPicture(file)
  // Its name alone decides what it is opened as, whatever it holds.
  const type = types.get(extension) ?? mimeTypeOf(file.name)
  const typed = new File([file], file.name, { type })
  if (!(await openFileOutside(typed))) await showFileOptions(typed)
}

async function showPicture(file: File): Promise<void> {
  if (!(await readPictureSize(file))) return AppSnackBar.error(localized(notOpened))
  const { path } = localFiles.keep(file)
  void messageFiles.spare([path])
  await rootNavigator.push(<PhotoFilePage file={file} path={path} />, mediaPageOptions)
  void messageFiles.remove([path])
}

export const notOpened = {
  zhCN: '无法打开文件，请重试',
  zhTW: '無法開啟檔案，請重試',
  en: 'Unable to open file. Please try again.',
}
