import { MediaPage } from './MediaPage'
import { ZoomablePhoto } from './photo/ZoomablePhoto'

/** A picture that is no message by itself, such as a file that somebody has sent. */
export function PicturePage({ source, name }: { source: string; name: string }) {
  return (
    <MediaPage title={name}>
      <ZoomablePhoto source={source} name={name} cache={false} />
    </MediaPage>
  )
}
