import { notifierFamily } from '@/core/container/provider'
import { MediaSaving } from './MediaSaving'
import type { SavedKind } from './savingTexts'

interface Wanted {
  readonly source: string
  readonly kind: SavedKind
  readonly [name: string]: string
}

/** One for the button and the menu of the page that shows it. */
export const mediaSavingProvider = notifierFamily(
  (_, { source, kind }: Wanted) => new MediaSaving(source, kind),
)
