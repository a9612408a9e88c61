import { MediaPage } from './MediaPage'
import { SaveButton } from './SaveButton'
import { VideoPlayer } from './video/VideoPlayer'

interface Props {
  source: string
  /** What the video shows, for screen readers. */
  name: string
  /** Shown until the video plays. */
  cover?: string
}

/** A single video, without the message that it belongs to. */
export function VideoPage({ source, name, cover }: Props) {
  return (
    <MediaPage title={name} actions={<SaveButton source={source} kind="video" />}>
      <VideoPlayer source={source} cover={cover} />
    </MediaPage>
  )
}
