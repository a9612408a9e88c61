import { useDeferredValue } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { useWatch } from '@/core/container/react'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { favoriteCodeForEmoji } from '@/domain/stickers/favoriteCodes'
import type { StickerPack } from '@/domain/stickers/StickerPack'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import styles from './EmojiGrid.module.css'
import { EmojiTile } from './EmojiTile'

/** All moving emojis. */
export function EmojiGrid() {
  return <Emojis emojis={all} />
}

const all = EmojiAnimations.all.map(({ emoji }) => emoji)

export function StickerGrid({ pack }: { pack: StickerPack }) {
  return <Emojis emojis={emojisOf(pack)} />
}

/** What an older client shows and sends for a drawing that it lacks. */
const UNKNOWN = '😂'

export const emojisOf = ({ stickerFiles }: StickerPack): readonly string[] =>
  stickerFiles.map((file) => EmojiAnimations.findByFile(file)?.emoji ?? UNKNOWN)

/** The panel opens with as many as it has room for; the others follow at once. */
const SEEN_FIRST = 36

function Emojis({ emojis }: { emojis: readonly string[] }) {
  const favorites = useWatch(emojiStoreProvider, ({ favoriteCodes }) => favoriteCodes)
  const shown = useDeferredValue(emojis, emojis.slice(0, SEEN_FIRST))
  return (
    <div ref={followArrowKeys} className={styles.emojis}>
      {shown.map((emoji, index) => (
        <EmojiTile
          key={index}
          emoji={emoji}
          isFavorite={favorites.includes(favoriteCodeForEmoji(emoji))}
        />
      ))}
    </div>
  )
}
