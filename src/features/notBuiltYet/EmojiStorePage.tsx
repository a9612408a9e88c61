import { NotBuiltYetPage } from './NotBuiltYetPage'

export type StoreTab = 'store' | 'mine' | 'create'

/** Where the user finds sticker packs, puts the own ones in order and makes emojis from pictures. */
export function EmojiStorePage(_props: { tab: StoreTab }) {
  return <NotBuiltYetPage name="emojiStore" />
}
