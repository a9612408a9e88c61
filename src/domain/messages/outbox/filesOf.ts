import { isLocalPath } from '@/platform/localFiles'
import type { MessageItem } from '../MessageItem'

/** The files that a row has on this device. */
export const filesOf = ({ mediaUrl = '', thumbnail = '' }: MessageItem): string[] =>
  [mediaUrl, thumbnail].filter(isLocalPath)
