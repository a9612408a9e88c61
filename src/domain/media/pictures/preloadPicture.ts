import type { Container } from '@/core/container/Container'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { preloadImage } from '@/platform/preloadImage'
import { isDrawingByName } from './isDrawnByRules'
import { isStoredPicture, pictureProvider } from './pictureProvider'

/** Fetches a picture that is about to be drawn. Call what it answers when nobody will draw it. */
export function preloadPicture(container: Container, source: string): () => void {
  if (isStoredPicture(source)) {
    return container.subscribe(pictureProvider({ source, cache: true }), () => {})
  }
  const address = source.startsWith('data:') ? '' : ApiConfig.getMediaUrl(source)
  // Whoever draws it tells what went wrong.
  if (address && !isDrawingByName(address)) preloadImage(address).catch(() => {})
  return () => {}
}
