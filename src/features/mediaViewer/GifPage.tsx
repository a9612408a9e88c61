import { useState } from 'react'
import { SyncedGif, type SyncedGifProps } from '@/shared/widgets/media/SyncedGif'
import { SaveButton } from './actions/SaveButton'
import { MediaPage } from './MediaPage'
import { ZoomStage } from './photo/ZoomStage'

type Props = Pick<SyncedGifProps, 'source' | 'sentAt' | 'playsOnce'> & {
  /** What it shows, for screen readers. */
  name: string
}

/** A single GIF, without the message that it belongs to. */
export function GifPage({ name, ...gif }: Props) {
  const [ratio, setRatio] = useState<number>()
  return (
    <MediaPage title={name} actions={<SaveButton source={gif.source} kind="photo" />}>
      <ZoomStage ratio={ratio}>
        <SyncedGif
          {...gif}
          isLarge
          alt={name}
          onLoad={({ width, height }) => setRatio(width / height)}
        />
      </ZoomStage>
    </MediaPage>
  )
}
