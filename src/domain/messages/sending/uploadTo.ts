import type { MessageList } from '../list/MessageList'
import { type Upload, uploadFile } from './uploadFile'

/** Uploads a file of this conversation. */
export const uploadTo = ({ chatId, parts }: MessageList, path: string, upload: Upload) =>
  uploadFile(parts.api, path, { ...upload, fields: { chat_id: chatId, ...upload.fields } })
