import { useState } from 'react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import type { PictureSize } from '@/platform/openPicture'

/** Proportions that only the pictures themselves could tell, by their address. */
const measured = new Map<string, number>()

/**
 * Width by height. A picture whose message does not tell its size keeps the place that it was given
 * as long as it is seen: no row moves when it comes.
 */
export function useMediaRatio({
  type,
  mediaUrl = '',
  mediaWidth = 0,
  mediaHeight = 0,
}: MessageItem) {
  const [place] = useState(() => measured.get(mediaUrl) ?? (type === 'video' ? 16 / 9 : 1))
  const isTold = mediaWidth > 0 && mediaHeight > 0
  const measure = ({ width, height }: PictureSize) => {
    if (!isTold && width > 0 && height > 0) measured.set(mediaUrl, width / height)
  }
  return { ratio: isTold ? mediaWidth / mediaHeight : place, measure }
}
