import { RecentUpload } from '@/domain/media/RecentUpload'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import type { MessageList } from '../list/MessageList'
import type { MessageItem } from '../MessageItem'
import { isCountdownGif, isGifFile, isGifSource } from './chatGif'
import { showUploaded, spareFiles } from './deviceFiles'
import { deliver, isPending, ownRow, send, stage, uploadInTurn } from './outgoing'
import { prepareChatPhoto } from './prepareChatPhoto'
import { uploadChatPhoto } from './uploadChatPhoto'

export interface ImageOptions {
  readonly burnAfterRead?: boolean
  readonly burnAfterSeconds?: number
  readonly caption?: string
  readonly width?: number
  readonly height?: number
}

/** What a picture from the clipboard is called: mostly a part of a screen, whose letters stay sharp. */
export const PASTED = 'paste'

export interface ImageToSend extends ImageOptions {
  readonly path: string
}

/** All are on the screen at once. */
export async function sendImages(list: MessageList, images: readonly ImageToSend[]): Promise<void> {
  const now = Date.now()
  const rows = images.map((image, index) => stageImage(list, image, new Date(now + index)))
  const sends = rows.map((row) => send(list, row.id, (signal) => uploadImage(list, row, signal)))
  await Promise.all(sends)
}

export const sendImage = (list: MessageList, path: string, options: ImageOptions) =>
  sendImages(list, [{ ...options, path }])

function stageImage(list: MessageList, image: ImageToSend, createdAt: Date): MessageItem {
  const { path, caption = '', burnAfterRead, burnAfterSeconds, width, height } = image
  const row = ownRow(list, {
    type: 'image',
    content: caption,
    mediaUrl: path,
    mediaWidth: width,
    mediaHeight: height,
    burnAfterRead,
    burnAfterSeconds,
    createdAt,
  })
  stage(list, row)
  return row
}

/** Sends a picture that the server has already. */
export async function sendImageByUrl(
  list: MessageList,
  url: string,
  { caption = '', burnAfterRead, width, height }: ImageOptions,
): Promise<void> {
  const picture = { type: 'image', content: caption, mediaUrl: url, mediaSize: 1 } as const
  const size = { mediaWidth: width, mediaHeight: height }
  const row = ownRow(list, { ...picture, ...size, burnAfterRead })
  stage(list, row)
  await send(list, row.id, () => deliver(list, row.id))
}

/** Uploads and sends a picture that the list shows already. */
export const uploadImage = (
  list: MessageList,
  row: MessageItem,
  signal: AbortSignal,
): Promise<void> =>
  uploadInTurn(list, list.pictureTurns, row.id, () => uploadNow(list, row, signal))

async function uploadNow(list: MessageList, row: MessageItem, signal: AbortSignal): Promise<void> {
  const { id, mediaUrl = '', mediaWidth: width = 0, mediaHeight: height = 0 } = row
  const file = await localFiles.open(mediaUrl)
  if (!file) throw new Error('The picture is gone')
  const isGif = await isGifFile(file)
  if (!isGif && (isCountdownGif(row.content) || isGifSource(mediaUrl)))
    throw new Error('Invalid GIF')

  const photo = await prepareChatPhoto(file, {
    unchanged: isGif || isPasted(file),
    size: width > 0 && height > 0 ? { width, height } : undefined,
  })
  if (photo.file !== file) spareFiles(list, [photo.file.path])
  // A message that burns leaves no copies behind, and a GIF has none.
  const mayCopy = !isGif && !row.burnAfterRead && row.burnAfterSeconds <= 0
  const recent = mayCopy ? await RecentUpload.capture(photo.file.path) : undefined
  const { url, thumbnail } = await uploadChatPhoto(list.parts.api, photo, {
    name: `${isPasted(photo.file) ? PASTED : 'image'}_${Date.now()}`,
    chatId: list.chatId,
    signal,
    wantsPreview: mayCopy,
  })
  if (!isPending(list, id)) return
  recent?.remember(url)
  showUploaded(list, id, {
    type: isGif ? 'gif' : undefined,
    mediaUrl: url,
    thumbnail,
    mediaSize: photo.file.size,
    mediaWidth: photo.size?.width,
    mediaHeight: photo.size?.height,
  })
  await deliver(list, id)
}

const isPasted = ({ name }: LocalFile) => name.startsWith(`${PASTED}.`)
