import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import type { Guard } from '@/core/utils/Guard'
import { isBlockedExecutableDownload } from '@/core/utils/isBlockedExecutableDownload'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { messageFiles } from '@/domain/storage/messageFiles'
import { type MediaKind, mediaKindOf } from '@/features/mediaPicker/mediaKindOf'
import type { LocalFile } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { fits } from '../fits'
import type { ComposerMedia } from '../media/ComposerMedia'
import type { Sending } from '../Sending'

interface Roads {
  readonly sending: Sending
  readonly media: ComposerMedia
}

/** Lets the user choose files of any kind. They go out as they are, and GIFs play. */
export async function sendFiles({ sending, media }: Roads, guard: Guard): Promise<void> {
  if (!sending.isAllowed(undefined, { media: true })) return
  const files = await pickFiles({ multiple: true })
  if (files.length === 0) return
  // What is sent is held by its message from then on; the rest goes with the client.
  void messageFiles.spare(files.map(({ path }) => path))
  const { maxFileSize } = sending.settings
  for (const file of files) {
    const kind = await lookInto(file)
    if (guard.stale) return
    if (kind === 'gif') await media.sendGif(file)
    else if (kind !== 'refused' && fits(file, anyFile, maxFileSize)) post(sending, file)
  }
}

/** Says so when the file cannot be sent. */
async function lookInto(file: LocalFile): Promise<MediaKind | 'refused' | undefined> {
  if (isBlockedExecutableDownload({ filename: file.name })) {
    AppSnackBar.warning(localized(noPackages))
    return 'refused'
  }
  try {
    return await mediaKindOf(await file.blob())
  } catch {
    // It has gone meanwhile, or is a folder.
    AppSnackBar.warning(localized(unreadable))
    return 'refused'
  }
}

function post(sending: Sending, file: LocalFile): void {
  const { burnAfterRead, messages } = sending
  void messages.sendFileMessage(file, burnAfterRead)
  sending.showSent({ text: localized(messageKinds.file.label), type: 'file', burnAfterRead })
}

const anyFile: Texts = { zhCN: '文件', zhTW: '檔案', en: 'File' }

const noPackages = {
  zhCN: '不支持发送安卓安装包',
  zhTW: '不支援傳送 Android 安裝套件',
  en: 'Android app packages cannot be shared',
}

const unreadable = {
  zhCN: '无法读取文件，请重试',
  zhTW: '無法讀取檔案，請重試',
  en: 'Cannot read the file. Please try again.',
}
