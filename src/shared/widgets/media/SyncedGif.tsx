import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { GifPlayer } from '@/domain/gifs/GifPlayer'
import { gifPlayerProvider } from '@/domain/gifs/gifPlayerProvider'
import type { PictureSize } from '@/platform/openPicture'
import { useIsOnTop } from '@/shared/router/page'
import { watchVisibility } from '../emoji/watchVisibility'
import { MediaImage } from './MediaImage'
import { Failure, Waiting } from './pictureStates'
import styles from './SyncedGif.module.css'

export interface SyncedGifProps {
  /** As a message holds it. */
  source: string
  sentAt: Date
  /** It stops at its last frame and says so. */
  playsOnce?: boolean
  /** As large as the screen. */
  isLarge?: boolean
  /** Read out by screen readers; without it the picture counts as decoration. */
  alt?: string
  /** False for what must leave nothing on the disk. */
  cache?: boolean
  onLoad?: (size: PictureSize) => void
}

/** A GIF that shows the same frame to everybody, and rests while nobody sees it. */
export function SyncedGif(props: SyncedGifProps) {
  const { source, sentAt, playsOnce = false, isLarge = false, alt, cache = true } = props
  const provider = gifPlayerProvider({
    source,
    sentAt: sentAt.getTime(),
    playsOnce,
    isLarge,
    cache,
  })
  const gif = useWatch(provider)
  const player = useNotifier(provider)
  const place = useRef<HTMLSpanElement>(null)
  const element = gif.status === 'shown' ? gif.element : undefined
  usePlayWhileSeen(place, player)
  useElementIn(place, element)

  const loaded = useEffectEvent((size: PictureSize) => props.onLoad?.(size))
  useLayoutEffect(() => {
    if (!element) return
    element.role = alt ? 'img' : null
    element.ariaLabel = alt ?? null
    loaded(element)
  }, [element, alt])

  if (gif.status === 'unplayable') {
    return <MediaImage source={source} alt={alt} fit="contain" cache={cache} />
  }
  return (
    <span ref={place} className={isLarge ? styles.large : styles.gif}>
      {gif.status === 'loading' && <Waiting source={source} />}
      {gif.status === 'failed' && <Failure source={source} onRetry={() => player.retry()} />}
      {gif.status === 'shown' && gif.isEnded && <Ended />}
    </span>
  )
}

function Ended() {
  useLanguage()
  return (
    <span className={styles.ended}>
      {localized({ zhCN: '已结束', zhTW: '已結束', en: 'Ended' })}
    </span>
  )
}

type Place = RefObject<HTMLElement | null>

function usePlayWhileSeen(place: Place, player: GifPlayer): void {
  const isOnTop = useIsOnTop()
  useEffect(() => {
    if (!isOnTop || !place.current) return
    let leave: (() => void) | undefined
    const stopWatching = watchVisibility(place.current, (fraction) => {
      leave?.()
      leave = fraction > 0 ? player.watch() : undefined
    })
    return () => {
      stopWatching()
      leave?.()
    }
  }, [isOnTop, player, place])
}

function useElementIn(place: Place, element: HTMLElement | undefined): void {
  const isOnTop = useIsOnTop()
  useLayoutEffect(() => {
    // The same message may stand on a page above, which had the element until now.
    if (isOnTop && element) place.current?.prepend(element)
  }, [isOnTop, element, place])
  useLayoutEffect(() => {
    const here = place.current
    return () => {
      if (element?.parentElement === here) element?.remove()
    }
  }, [element, place])
}
