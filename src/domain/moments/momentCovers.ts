import type { Moment } from './Moment'

/** The pictures that stand for a moment in a list. */
export function momentCovers({ contentType, mediaUrls, videoThumbnail = '' }: Moment): string[] {
  const covers = { text: [], image: mediaUrls, video: [videoThumbnail] }[contentType]
  return covers.filter((cover) => cover !== '')
}
