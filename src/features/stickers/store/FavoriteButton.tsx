import { useNotifier, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { IconButton } from '@/shared/widgets/IconButton'
import HeartIcon from '~icons/ic/round-favorite'
import OutlinedHeartIcon from '~icons/ic/round-favorite-border'
import styles from './rows.module.css'

/** @param code see `favoriteCodes.ts` */
export function FavoriteButton({ code }: { code: string }) {
  const store = useNotifier(emojiStoreProvider)
  const isFavorite = useWatch(emojiStoreProvider, ({ favoriteCodes }) =>
    favoriteCodes.includes(code),
  )
  return (
    <IconButton
      className={isFavorite ? styles.favorite : undefined}
      icon={isFavorite ? <HeartIcon /> : <OutlinedHeartIcon />}
      label={localized(favorite)}
      aria-pressed={isFavorite}
      onClick={() => void store.toggleFavorite(code)}
    />
  )
}

const favorite = { zhCN: '收藏', zhTW: '收藏', en: 'Favorite' }
