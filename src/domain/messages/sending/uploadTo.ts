import { Fields } from '@/core/utils/json'
import type { MessageList } from '../list/MessageList'
import { SendFailure } from './SendFailure'

interface Upload {
  readonly file: File
  readonly signal: AbortSignal
  readonly onSendProgress?: (sent: number, total: number) => void
  /** Further fields of the form. */
  readonly fields?: Readonly<Record<string, string>>
}

/** Uploads a file of this conversation; answers where the server keeps it, and how large it is there. */
export async function uploadTo(
  list: MessageList,
  path: string,
  { file, fields = {}, ...options }: Upload,
): Promise<{ url: string; size: number }> {
  const form = new FormData()
  form.append('chat_id', list.chatId)
  form.append('file', file)
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  const reply = await list.parts.api.upload(path, form, options)
  const data = reply.code === 0 && reply.data ? Fields.of(reply.data) : undefined
  const url = data?.text('url')
  if (!data || !url) throw new SendFailure(reply)
  return { url, size: data.integer('size', 0) }
}
