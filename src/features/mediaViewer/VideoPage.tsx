import { useNotifier } from '@/core/container/react'
import { MoreButton } from './actions/MoreButton'
import { SaveButton } from './actions/SaveButton'
import { MediaPage } from './MediaPage'
import { VideoPlayer } from './video/VideoPlayer'
import { videoPlaybackProvider } from './video/videoPlaybackProvider'

interface Props {
  source: string
  /** What the video shows, for screen readers. */
  name: string
  /** Shown until the video plays. */
  cover?: string
  /** Offers what can be done with it; the video stands still meanwhile. */
  onMore?: () => Promise<void>
}

/** A single video, without the message that it belongs to. */
export function VideoPage({ source, name, cover, onMore }: Props) {
  const playback = useNotifier(videoPlaybackProvider({ source, mayReplay: true }))
  const showMore = onMore && (() => void playback.restDuring(onMore))
  const actions = showMore ? (
    <MoreButton onClick={showMore} />
  ) : (
    <SaveButton source={source} kind="video" />
  )
  return (
    <MediaPage title={name} actions={actions}>
      <VideoPlayer source={source} cover={cover} onHold={showMore} hidesControls />
    </MediaPage>
  )
}
