import { useCallback, useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import type { VideoController, VideoState } from '@/platform/VideoController'
import styles from './VideoView.module.css'

/** The picture of a video, as large as its parent allows; buttons and sliders belong to the page. */
export function VideoView({ video }: { video: VideoController }) {
  const place = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    place.current?.append(video.element)
    return () => video.element.remove()
  }, [video])
  return <div ref={place} className={styles.view} />
}

export function useVideoState(video: VideoController): VideoState {
  const listen = useCallback((changed: () => void) => video.listen(changed), [video])
  return useSyncExternalStore(listen, () => video.state)
}
