import { copyWith, type MessageItem } from '../MessageItem'
import { deleteMessage } from './deleteMessage'
import type { MessageList } from './MessageList'

const DEFAULT_SECONDS = 10

const isCounting = (row: MessageItem) => (row.burnCountdownSeconds ?? 0) > 0

/** Uncovers a message and answers how long it stays; undefined when there is nothing to uncover. */
export function revealBurnMessage(list: MessageList, id: string): number | undefined {
  const row = list.row(id)
  if (!row?.burnAfterRead || !row.burnLocked || row.isMe) return undefined
  return startBurnCountdown(list, row, { reveal: true })
}

/** Lets the message go after its seconds, or after those that are left of them. */
export function startBurnCountdown(
  list: MessageList,
  row: MessageItem,
  { reveal = false } = {},
): number {
  const { id, burnCountdownSeconds = 0, burnAfterSeconds } = row
  const seconds = [burnCountdownSeconds, burnAfterSeconds].find((given) => given > 0)
  const left = seconds ?? DEFAULT_SECONDS
  const burnLocked = reveal ? false : undefined
  const shown = list.update(id, { burnCountdownSeconds: left, burnLocked })
  if (shown) remember(list, [shown])
  list.countdowns.start(id, left, (seconds) => tick(list, id, seconds))
  return left
}

function tick(list: MessageList, id: string, left: number): boolean {
  const row = left > 0 ? list.update(id, { burnCountdownSeconds: left }) : undefined
  if (row) void list.burnStates.save([row])
  else if (list.row(id)) void deleteMessage(list, id)
  return row !== undefined
}

/** The user has read what others wrote up to this number; burning messages are covered from now on. */
export function lockIncomingBurnMessagesUpToSeq(list: MessageList, seq: number): void {
  const isMeant = (row: MessageItem) => !row.isMe && row.seq > 0 && row.seq <= seq
  const changed = list.change((row) => (isMeant(row) ? lock(markRead(row)) : row))
  if (changed.length > 0) remember(list, changed)
}

/** After a load: covers what was read elsewhere, and lets countdowns run on. */
export function reconcileBurnState(list: MessageList): void {
  const covered = list.change((row) => (!row.isMe && row.status === 'read' ? lock(row) : row))
  remember(list, covered)
  for (const row of list.state) {
    const isRead = row.isMe && row.status === 'read'
    const isRunning = list.countdowns.has(row.id)
    if (row.burnAfterRead && (isCounting(row) || isRead) && !isRunning)
      startBurnCountdown(list, row)
  }
}

function markRead(row: MessageItem): MessageItem {
  const isDone = row.status === 'read' && row.isRead
  return isDone ? row : copyWith(row, { status: 'read', isRead: true })
}

function lock(row: MessageItem): MessageItem {
  if (!row.burnAfterRead || row.burnLocked || isCounting(row)) return row
  return copyWith(row, { burnLocked: true, burnCountdownSeconds: null })
}

function remember(list: MessageList, rows: readonly MessageItem[]): void {
  void list.cache.save(rows)
  void list.burnStates.save(rows)
}
