import type { MessageItem } from '../MessageItem'
import { ChatCountdown } from '../sending/ChatCountdown'
import { isGifRow } from '../sending/isGifRow'

/** GIFs and countdowns run in step on all devices: their time is the server's, never this device's. */
export const isSyncedRow = (row: MessageItem): boolean =>
  isGifRow(row) || (row.type === 'text' && ChatCountdown.tryParse(row.content) !== undefined)
