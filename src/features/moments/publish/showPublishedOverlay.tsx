import { createRoot } from 'react-dom/client'
import { PublishedOverlay } from './PublishedOverlay'

/** It belongs to no page: the one that it is about has just closed. */
export function showPublishedOverlay(): void {
  const place = document.createElement('div')
  document.body.append(place)
  const root = createRoot(place)
  const remove = () => {
    root.unmount()
    place.remove()
  }
  root.render(<PublishedOverlay onDismiss={remove} />)
}
