import { createContext, useContext } from 'react'
import type { PickedPicture } from '../EmojiPick'
import type { StoreTab } from '../openEmojiStore'

/** What the parts of the panel can do. The same object for as long as the panel is open. */
export interface PanelActions {
  pickEmoji(emoji: string): void
  pickPicture(picture: Omit<PickedPicture, 'kind'>): void
  deleteBackward(): void
  /** See `favoriteCodes.ts`. */
  toggleFavorite(code: string): void
  openStore(tab: StoreTab): void
}

const PanelContext = createContext<PanelActions | undefined>(undefined)

export const PanelScope = PanelContext.Provider

export function usePanelActions(): PanelActions {
  const actions = useContext(PanelContext)
  if (!actions) throw new Error('This view stands outside the emoji panel')
  return actions
}
