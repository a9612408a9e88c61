import { memo } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { favoriteCodeForEmoji } from '@/domain/stickers/favoriteCodes'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import { usePanelActions } from './PanelScope'
import { Tile } from './Tile'

const SIZE = 36

interface Props {
  emoji: string
  isFavorite: boolean
}

export const EmojiTile = memo(function EmojiTile({ emoji, isFavorite }: Props) {
  const { pickEmoji, toggleFavorite } = usePanelActions()
  const animation = EmojiAnimations.findByEmoji(emoji)
  return (
    <Tile
      name={emoji}
      isFavorite={isFavorite}
      onPick={() => pickEmoji(emoji)}
      onToggleFavorite={() => toggleFavorite(favoriteCodeForEmoji(emoji))}
    >
      {animation ? (
        <VisibleLottie asset={animation.path} width={SIZE} height={SIZE}>
          {emoji}
        </VisibleLottie>
      ) : (
        emoji
      )}
    </Tile>
  )
})
