import { Fields } from '@/core/utils/json'
import type { Uploader } from '@/domain/api/Uploader'
import { SendFailure } from './SendFailure'

export interface Upload {
  readonly file: File
  readonly signal: AbortSignal
  readonly onSendProgress?: (sent: number, total: number) => void
  /** Further fields of the form. */
  readonly fields?: Readonly<Record<string, string>>
}

/** Answers where the server keeps the file, and how large it is there. */
export async function uploadFile(
  api: Uploader,
  path: string,
  { file, fields = {}, ...options }: Upload,
): Promise<{ url: string; size: number }> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file)
  const reply = await api.upload(path, form, options)
  const data = reply.code === 0 && reply.data ? Fields.of(reply.data) : undefined
  const url = data?.text('url')?.trim()
  if (!data || !url) throw new SendFailure(reply)
  return { url, size: data.integer('size', 0) }
}
