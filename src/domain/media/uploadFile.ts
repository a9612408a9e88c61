import { isObject } from '@/core/utils/json'
import type { UploadOptions } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { Uploader } from '@/domain/api/Uploader'

export interface Upload extends UploadOptions {
  readonly file?: File
  /** Further fields of the form; one without a value is left out. */
  readonly fields?: Readonly<Record<string, string | undefined>>
}

export interface UploadReply extends ApiResponse {
  /** Where the server keeps the file from now on; missing when it does not tell, or has not taken it. */
  readonly url?: string
}

/** The one way in which files go to the server. They are read from the disk as they are sent. */
export async function uploadFile(
  api: Uploader,
  path: string,
  { file, fields = {}, ...options }: Upload,
): Promise<UploadReply> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    if (value !== undefined) form.append(name, value)
  }
  if (file) form.append('file', file)
  const reply = await api.upload(path, form, options)
  const url = reply.code === 0 && isObject(reply.data) ? reply.data.url : undefined
  return { ...reply, url: typeof url === 'string' ? url.trim() || undefined : undefined }
}
