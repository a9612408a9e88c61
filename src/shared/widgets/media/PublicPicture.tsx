import { useState } from 'react'
import { ApiConfig } from '@/domain/api/ApiConfig'
import type { PictureProps } from './MediaImage'
import { Drawing, Failure, Waiting } from './pictureStates'

/** A picture that the engine fetches by itself. */
export function PublicPicture(props: PictureProps) {
  const { source, onLoad } = props
  const [loaded, setLoaded] = useState(false)
  const [failed, setFailed] = useState<string>()
  const address = /^(?:data|blob):/.test(source) ? source : ApiConfig.getMediaUrl(source)
  if (!address || failed === source) {
    return <Failure {...props} onRetry={() => setFailed(undefined)} />
  }
  return (
    <>
      {!loaded && <Waiting {...props} />}
      <Drawing
        {...props}
        address={address}
        onLoad={(size) => {
          setLoaded(true)
          onLoad?.(size)
        }}
        onBroken={() => setFailed(source)}
      />
    </>
  )
}
