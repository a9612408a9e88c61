import { isBlockedExecutableDownload } from '@/core/utils/isBlockedExecutableDownload'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { localFiles } from '@/platform/localFiles'
import type { MessageList } from '../list/MessageList'
import type { MessageItem } from '../MessageItem'
import { showUploaded } from './deviceFiles'
import { deliver, isPending, ownRow, send, stage, uploadInTurn } from './outgoing'
import { uploadTo } from './uploadTo'

export async function sendFile(
  list: MessageList,
  path: string,
  fileName: string,
  burnAfterRead: boolean,
): Promise<void> {
  if (isPackage(fileName) || isPackage(path)) {
    console.debug('[File] Blocked Android application package')
    return
  }
  const file = await localFiles.open(path)
  if (!list.mounted) return
  const row = ownRow(list, {
    type: 'file',
    content: '',
    mediaUrl: path,
    mediaSize: file?.size ?? 0,
    fileName,
    burnAfterRead,
  })
  stage(list, row)
  await send(list, row.id, (signal) => uploadFile(list, row, signal))
}

const isPackage = (filename: string) => isBlockedExecutableDownload({ filename })

/** Uploads and sends a file that the list shows already. */
export const uploadFile = (
  list: MessageList,
  row: MessageItem,
  signal: AbortSignal,
): Promise<void> => uploadInTurn(list, list.fileTurns, row.id, () => uploadNow(list, row, signal))

async function uploadNow(
  list: MessageList,
  { id, mediaUrl = '', fileName = '' }: MessageItem,
  signal: AbortSignal,
): Promise<void> {
  const file = await localFiles.open(mediaUrl)
  if (!file || fileName === '' || isPackage(fileName)) throw new Error('文件不可用')
  const named = new File([await file.blob()], fileName, { type: file.type })
  const onSendProgress = (sent: number, total: number) => {
    const uploadProgress = Math.floor((sent / total) * 100) / 100
    const isNews = isPending(list, id) && list.row(id)?.uploadProgress !== uploadProgress
    if (isNews) list.update(id, { uploadProgress })
  }
  const { url } = await uploadTo(list, '/upload/file', { file: named, signal, onSendProgress })
  if (!isPending(list, id)) return
  showUploaded(list, id, { mediaUrl: ApiConfig.getMediaUrl(url), mediaSize: file.size })
  await deliver(list, id)
}
