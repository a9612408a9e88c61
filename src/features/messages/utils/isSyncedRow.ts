import { ChatCountdown } from '../../conversation/utils/ChatCountdown'
import type { MessageItem } from '../models/MessageItem'
import { isGifRow } from './isGifRow'

/** GIFs and countdowns run in step on all devices: their time is the server's, never this device's. */
export const isSyncedRow = (row: MessageItem): boolean =>
  isGifRow(row) || (row.type === 'text' && ChatCountdown.tryParse(row.content) !== undefined)
