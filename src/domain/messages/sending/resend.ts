import type { MessageItemType } from '@/domain/kinds/messageKinds'
import type { MessageList } from '../list/MessageList'
import { copyWith, type MessageItem } from '../MessageItem'
import { isLocalChatMedia } from './isLocalChatMedia'
import { deliver, send, stage } from './outgoing'
import { uploadFile } from './sendFile'
import { uploadImage } from './sendImage'
import { uploadVideo } from './sendVideo'
import { uploadVoice } from './sendVoice'

type Upload = (list: MessageList, row: MessageItem, signal: AbortSignal) => Promise<void>

const uploads: Partial<Record<MessageItemType, Upload>> = {
  image: uploadImage,
  gif: uploadImage,
  video: uploadVideo,
  voice: uploadVoice,
  file: uploadFile,
}

/** Sends a failed message again, under its id. */
export async function resend(list: MessageList, id: string): Promise<void> {
  const failed = list.row(id)
  if (failed?.status !== 'failed') return
  const row = copyWith(failed, { status: 'sending', createdAt: new Date() })
  stage(list, row)
  await finishSending(list, row)
}

/** Goes on with a message that is shown as being sent; what still lies on this device is uploaded first. */
export async function finishSending(list: MessageList, row: MessageItem): Promise<void> {
  const upload = isLocalChatMedia(row.mediaUrl ?? '') ? uploads[row.type] : undefined
  await send(list, row.id, (signal) => (upload ? upload(list, row, signal) : deliver(list, row.id)))
}
