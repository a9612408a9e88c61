import { Fields } from '@/core/utils/json'
import type { Uploader } from '@/domain/api/Uploader'
import { type Upload, uploadFile } from '@/domain/media/uploadFile'
import { SendFailure } from '../SendFailure'

/** Brings a file to the server that a message needs, and answers how large it is there. */
export async function uploadForMessage(
  api: Uploader,
  path: string,
  upload: Upload,
): Promise<{ url: string; size: number }> {
  const reply = await uploadFile(api, path, upload)
  if (!reply.url) throw new SendFailure(reply)
  return { url: reply.url, size: Fields.of(reply.data).integer('size', 0) }
}
