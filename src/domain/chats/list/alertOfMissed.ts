import { FRESH_FOR_MS } from '@/domain/alerts/socketNotification'
import { ServerTime } from '@/domain/socket/ServerTime'
import type { ChatItem } from '../ChatItem'
import { alertForLiveMessage } from './alerts'
import type { ChatList } from './ChatList'
import type { RowsById } from './mergeServerList'
import { callsUser } from './newMessages'

/**
 * While the connection was gone, no message could call the user. In a hidden client the last one of
 * each conversation does so now.
 *
 * @param before the rows from before the gap
 */
export async function alertOfMissed(list: ChatList, before: RowsById): Promise<void> {
  const { lifecycle, chats } = list.parts
  for (const row of list.state.allChats) {
    if (!list.mounted || lifecycle.state === 'resumed') return
    if (!isMissed(list, row, before.get(row.id))) continue
    const { data = [] } = await chats.syncMessages(row.id, row.lastMessageSeq - 1)
    const message = data.at(-1)
    if (message && callsUser(list, message)) {
      await alertForLiveMessage(list, { message, wasInFront: false })
    }
  }
}

function isMissed(list: ChatList, row: ChatItem, before: ChatItem | undefined): boolean {
  const isNew = row.lastMessageSeq > (before?.lastMessageSeq ?? 0)
  const isUnread = row.unreadCount > 0 || list.activeChatId === row.id
  const age = ServerTime.of(list.parts.socket).now() - row.lastActivity
  return isNew && isUnread && !row.isMuted && age <= FRESH_FOR_MS
}
