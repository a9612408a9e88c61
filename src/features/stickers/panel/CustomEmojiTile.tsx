import { memo, useRef } from 'react'
import { localized } from '@/core/i18n/localized'
import type { CustomEmojiItem } from '@/domain/stickers/CustomEmojiItem'
import { favoriteCodeForCustom } from '@/domain/stickers/favoriteCodes'
import type { PictureSize } from '@/platform/openPicture'
import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-broken-image'
import styles from './CustomEmojiTile.module.css'
import { usePanelActions } from './PanelScope'
import { Tile } from './Tile'

/** A favourite of the user's own making. */
export const CustomEmojiTile = memo(function CustomEmojiTile({
  emoji,
}: {
  emoji: CustomEmojiItem
}) {
  const { pickPicture, toggleFavorite } = usePanelActions()
  const size = useRef<PictureSize>(undefined)
  const { id, source } = emoji
  return (
    <Tile
      name={localized(ownEmoji)}
      isFavorite
      onPick={() => pickPicture({ source, ...size.current })}
      onToggleFavorite={() => toggleFavorite(favoriteCodeForCustom(id))}
    >
      <span className={styles.picture}>
        <MediaThumbnail
          source={source}
          decodeWidth={480}
          placeholder={null}
          failure={<BrokenIcon />}
          onLoad={(loaded) => {
            size.current = loaded
          }}
        />
      </span>
    </Tile>
  )
})

const ownEmoji = { zhCN: '自定义表情', zhTW: '自訂表情', en: 'Custom emoji' }
