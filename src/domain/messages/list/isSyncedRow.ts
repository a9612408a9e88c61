import { ChatCountdown } from '../ChatCountdown'
import { isGifRow } from '../isGifRow'
import type { MessageItem } from '../MessageItem'

/** GIFs and countdowns run in step on all devices: their time is the server's, never this device's. */
export const isSyncedRow = (row: MessageItem): boolean =>
  isGifRow(row) || (row.type === 'text' && ChatCountdown.tryParse(row.content) !== undefined)
