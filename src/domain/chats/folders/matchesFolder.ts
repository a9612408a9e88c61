import type { ChatItem } from '../ChatItem'
import type { ChatFolder } from './ChatFolder'

export function matchesFolder(folder: ChatFolder, row: ChatItem): boolean {
  const { includeChatIds = [], includeTypes = [], excludeChatIds = [] } = folder
  if (excludeChatIds.includes(row.id)) return false
  if (folder.showUnreadOnly && row.unreadCount === 0) return false
  if (includeChatIds.length > 0) return includeChatIds.includes(row.id)
  return includeTypes.length === 0 || includeTypes.includes(row.type)
}
