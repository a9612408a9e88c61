import { apiBase } from '@/core/constants/hosts'
import { path } from '@/core/utils/path'
import { type Download, downloadFile } from '@/domain/media/downloadFile'
import type { AssistantItem } from './AssistantItem'
import { validAssistantName } from './validAssistantName'

/** The file of an item of the user's inboxes. */
export const AssistantAttachment = {
  /** Complete, or not at all. Nothing of it stays when nobody holds it any more. */
  async load(
    { id, name, size }: Pick<AssistantItem, 'id' | 'name' | 'size'>,
    options: Pick<Download, 'signal' | 'onProgress'> = {},
  ): Promise<File> {
    if (!validAssistantName(name)) throw new Error('The name cannot be kept')
    const address = apiBase + path`/chat/file-assistant/${id}/file`
    const wanted = { ...options, name, isOwn: true, limit: size }
    const { blob, headers } = await downloadFile(address, wanted)
    if (headers.get('content-type') !== 'application/octet-stream') throw new Error('No file')
    if (blob.size !== size) throw new Error('The file is not whole')
    return new File([blob], name)
  },
}
