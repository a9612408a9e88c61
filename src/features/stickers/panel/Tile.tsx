import type { ReactNode } from 'react'
import { localized } from '@/core/i18n/localized'
import { pressHandlers } from '@/shared/utils/pressHandlers'
import HeartIcon from '~icons/ic/round-favorite'
import styles from './Tile.module.css'

interface Props {
  name: string
  isFavorite: boolean
  onPick: () => void
  /** By a long press, the secondary mouse button or the keyboard's menu key. */
  onToggleFavorite: () => void
  children: ReactNode
}

/** What can be picked, with a heart when it is a favourite. */
export function Tile({ name, isFavorite, onPick, onToggleFavorite, children }: Props) {
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={isFavorite ? `${name}, ${localized(favorite)}` : name}
      onClick={onPick}
      {...pressHandlers(onToggleFavorite, onToggleFavorite)}
    >
      {children}
      {isFavorite && <HeartIcon className={styles.heart} />}
    </button>
  )
}

const favorite = { zhCN: '已收藏', zhTW: '已收藏', en: 'favorite' }
