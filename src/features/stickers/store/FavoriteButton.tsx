import { useNotifier, useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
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
      label={text('favorite')}
      aria-pressed={isFavorite}
      onClick={() => void store.toggleFavorite(code)}
    />
  )
}
