import { memo } from 'react'
import { favoriteCodeForEmoji } from '@/domain/stickers/favoriteCodes'
import { MovingEmoji } from '@/shared/widgets/emoji/MovingEmoji'
import { usePanelActions } from './PanelScope'
import { Tile } from './Tile'

const SIZE = 36

interface Props {
  emoji: string
  isFavorite: boolean
}

export const EmojiTile = memo(function EmojiTile({ emoji, isFavorite }: Props) {
  const { pickEmoji, toggleFavorite } = usePanelActions()
  return (
    <Tile
      name={emoji}
      isFavorite={isFavorite}
      onPick={() => pickEmoji(emoji)}
      onToggleFavorite={() => toggleFavorite(favoriteCodeForEmoji(emoji))}
    >
      <MovingEmoji emoji={emoji} size={SIZE} />
    </Tile>
  )
})
