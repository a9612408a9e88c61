import { useContainer } from '@/core/container/react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { canForwardPreviewMedia } from '@/domain/messages/sending/canForwardPreviewMedia'
import { openMediaActions } from './openMediaActions'

/** Opens the menu of a picture or video; undefined for one that must stay where it is. */
export function useMediaActions(message: MessageItem): (() => void) | undefined {
  const container = useContainer()
  if (!canForwardPreviewMedia(message)) return undefined
  return () => void openMediaActions(container, message)
}
