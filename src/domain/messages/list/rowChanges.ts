import { copyWith, type MessageItem } from '../MessageItem'
import type { MessageReaction } from '../MessageReaction'
import { recalledText } from '../texts/messageTexts'
import { keepShown } from './keepShown'
import type { MessageList } from './MessageList'
import { evictMediaCache } from './mediaHousekeeping'
import type { RowChange } from './RecentChanges'

// What all devices see of a message: changed here, or elsewhere and told by an event.

export function showNewText(list: MessageList, id: string, text: string): void {
  const changes = { content: text, isClosed: false, isEdited: true, editedAt: new Date() }
  // The whole new version may be there already, with the server's time.
  const isThere = (row: MessageItem) => row.isEdited && row.content === text
  list.changeForAll(only(id, (row) => (isThere(row) ? row : copyWith(row, changes))))
}

export function showNewVersion(list: MessageList, version: MessageItem): void {
  list.changeForAll(only(version.id, (row) => keepShown(version, row)))
}

export function showRecalled(list: MessageList, id: string, revokedBy?: string): void {
  void evictMediaCache(list.state.filter((row) => row.id === id))
  list.revokedIds.add(id)
  const changes = { isDeleted: true, revokedBy, content: recalledText() }
  const shown = list.changeForAll(only(id, (row) => copyWith(row, changes)))
  // The device may remember messages that the list has not loaded.
  if (shown.length === 0) void list.cache.remove(id)
}

/** Everybody may react with several emojis, with each of them once. */
export function showReaction(list: MessageList, id: string, reaction: MessageReaction): void {
  const isSame = sameReaction(reaction)
  const add = (row: MessageItem) =>
    row.reactions.some(isSame) ? row : copyWith(row, { reactions: [...row.reactions, reaction] })
  list.changeForAll(only(id, add))
}

export function hideReaction(
  list: MessageList,
  id: string,
  reaction: Pick<MessageReaction, 'emoji' | 'userId'>,
): void {
  const isSame = sameReaction(reaction)
  const remove = (row: MessageItem) =>
    row.reactions.some(isSame)
      ? copyWith(row, { reactions: row.reactions.filter((given) => !isSame(given)) })
      : row
  list.changeForAll(only(id, remove))
}

const only =
  (id: string, change: RowChange): RowChange =>
  (row) =>
    row.id === id ? change(row) : row

const sameReaction =
  ({ emoji, userId }: Pick<MessageReaction, 'emoji' | 'userId'>) =>
  (given: MessageReaction) =>
    given.emoji === emoji && given.userId === userId
