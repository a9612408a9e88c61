import { messageFiles } from '@/domain/storage/messageFiles'
import { isLocalPath } from '@/platform/localFiles'
import type { MessageList } from '../list/MessageList'
import type { MessageChanges, MessageItem } from '../MessageItem'

// What a message is made of lies on this device until the server has it, and not much longer.

/** The files that a row has on this device. */
export const filesOf = ({ mediaUrl = '', thumbnail = '' }: MessageItem): string[] =>
  [mediaUrl, thumbnail].filter(isLocalPath)

/** Sending needs them, also when the client is closed in between. */
export function holdFiles(list: MessageList, paths: readonly string[]): void {
  void messageFiles.hold(list.userId, paths)
}

/** Only the open conversation may still show them. */
export function spareFiles(list: MessageList, paths: readonly string[]): void {
  for (const path of paths) list.spareFiles.add(path)
  void messageFiles.spare(paths)
}

/** The server has what the row is made of, and the row names it there from now on. */
export function showUploaded(list: MessageList, id: string, changes: MessageChanges): void {
  const before = list.row(id)
  const row = list.update(id, changes)
  if (!before || !row) return
  void list.cache.save([row]).then(() => spareFiles(list, filesOf(before)))
}
