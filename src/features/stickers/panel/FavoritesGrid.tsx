import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { customIdFromFavoriteCode, emojiFromFavoriteCode } from '@/domain/stickers/favoriteCodes'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import AddPhotoIcon from '~icons/ic/outline-add-photo-alternate'
import { CustomEmojiTile } from './CustomEmojiTile'
import grid from './EmojiGrid.module.css'
import { EmojiTile } from './EmojiTile'
import styles from './FavoritesGrid.module.css'
import { usePanelActions } from './PanelScope'

export function FavoritesGrid() {
  const { favoriteCodes, customEmojis } = useWatch(emojiStoreProvider)
  const { openStore } = usePanelActions()
  return (
    <div ref={followArrowKeys} className={grid.favorites}>
      <button type="button" className={styles.create} onClick={() => openStore('create')}>
        <AddPhotoIcon />
        <span className={styles.label}>{localized(create)}</span>
      </button>
      {favoriteCodes.map((code) => {
        const emoji = emojiFromFavoriteCode(code)
        if (emoji !== undefined) return <EmojiTile key={code} emoji={emoji} isFavorite />
        const own = customEmojis.find(({ id }) => id === customIdFromFavoriteCode(code))
        return own && <CustomEmojiTile key={code} emoji={own} />
      })}
    </div>
  )
}

const create = { zhCN: '制作', zhTW: '製作', en: 'Create' }
