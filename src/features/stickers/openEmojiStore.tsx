import { lazyView } from '@/shared/router/lazyView'
import type { StackNavigator } from '@/shared/router/StackNavigator'

export type StoreTab = 'store' | 'mine' | 'create'

const EmojiStorePage = lazyView(async () => (await import('./store/EmojiStorePage')).EmojiStorePage)

/** Leads to where the user finds sticker packs, puts the own ones in order and makes stickers from pictures. */
export function openEmojiStore(navigator: StackNavigator, initialTab: StoreTab): void {
  void navigator.push(<EmojiStorePage initialTab={initialTab} />)
}
