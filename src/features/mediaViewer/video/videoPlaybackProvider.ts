import { notifierFamily } from '@/core/container/provider'
import { VideoPlayback } from './VideoPlayback'

interface Wanted {
  readonly source: string
  readonly mayReplay: boolean
  readonly [name: string]: string | boolean
}

/** Ends with the view that shows the video. */
export const videoPlaybackProvider = notifierFamily(
  (_, { source, mayReplay }: Wanted) => new VideoPlayback(source, mayReplay),
  { releaseAfter: 0 },
)
