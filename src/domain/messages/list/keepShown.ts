import { copyWith, type MessageItem } from '../MessageItem'
import { isSyncedRow } from './isSyncedRow'

/**
 * The new version of a row that is on screen: it keeps its time there, so that it does not jump, and
 * its burn state.
 */
export function keepShown(row: MessageItem, shown: MessageItem): MessageItem {
  return copyWith(row, {
    createdAt: isSyncedRow(row) ? row.createdAt : shown.createdAt,
    burnLocked: shown.burnLocked,
    burnCountdownSeconds: shown.burnCountdownSeconds ?? null,
  })
}
