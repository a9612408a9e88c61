import { type RefObject, useEffect } from 'react'
import { useContainer } from '@/core/container/react'
import { MediaSession } from '@/domain/media/MediaSession'
import { PrivateMedia } from '@/domain/media/PrivateMedia'
import { prebufferChatVideo } from '@/domain/media/prebufferChatVideo'
import { isBrowsable } from '@/domain/messages/isBrowsable'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { useTopCheck } from '@/shared/router/page'
import { useMessageActions } from '../BubbleScope'

/** Milliseconds for which a video has to be seen. */
const SEEN_FOR = 650
const SEEN_FRACTION = 0.75
/** Longer videos are only fetched ahead when they have few bytes. */
const FEW_BYTES = 6 * 1024 * 1024
const SHORT = 30_000

/** Makes the beginning of a video ready that somebody looks at. */
export function usePrebuffer(bubble: RefObject<Element | null>, message: MessageItem): void {
  const container = useContainer()
  const isOnTop = useTopCheck()
  const isOpen = useMessageActions() !== undefined
  const source = isOpen && isWorthIt(message) ? message.mediaUrl : undefined

  useEffect(() => {
    if (!source || !bubble.current) return
    let timer: ReturnType<typeof setTimeout> | undefined
    let giveUp: (() => void) | undefined
    const begin = (session: MediaSession | undefined) => {
      const isListening = container.read(voicePlaybackProvider).activeMessageId !== undefined
      if (session !== MediaSession.current || !isOnTop() || isListening) return
      giveUp = prebufferChatVideo(source)
    }
    const stop = () => {
      clearTimeout(timer)
      timer = undefined
      // Does nothing to a video that the player has taken over.
      giveUp?.()
      giveUp = undefined
    }
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (!entry || entry.intersectionRatio < SEEN_FRACTION) return stop()
        timer ??= setTimeout(begin, SEEN_FOR, MediaSession.current)
      },
      { threshold: SEEN_FRACTION },
    )
    observer.observe(bubble.current)
    return () => {
      observer.disconnect()
      stop()
    }
  }, [container, isOnTop, source, bubble])
}

function isWorthIt(message: MessageItem): boolean {
  const { isMe, mediaUrl = '', mediaSize = 0, duration = 0 } = message
  if (isMe || !isBrowsable(message) || mediaSize <= 0) return false
  if (mediaSize > FEW_BYTES && (duration < 1 || duration > SHORT)) return false
  return (
    PrivateMedia.protected(mediaUrl) &&
    PrivateMedia.uri(mediaUrl).pathname.startsWith('/uploads/videos/')
  )
}
