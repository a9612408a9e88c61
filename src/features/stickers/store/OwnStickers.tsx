import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { CustomEmojiItem } from '@/domain/stickers/CustomEmojiItem'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { favoriteCodeForCustom } from '@/domain/stickers/favoriteCodes'
import { Button } from '@/shared/widgets/Button'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { RoundTick } from '@/shared/widgets/RoundTick'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import AddPhotoIcon from '~icons/ic/outline-add-photo-alternate'
import DeleteIcon from '~icons/ic/outline-delete'
import { FavoriteButton } from './FavoriteButton'
import { OwnSticker } from './OwnSticker'
import styles from './rows.module.css'
import { SortableList } from './SortableList'
import { useAddSticker } from './useAddSticker'

export type LoadStatus = 'loading' | 'ready' | 'failed'

interface Props {
  /** Whether the server has told what the user has. */
  status: LoadStatus
  onRetry: () => void
}

/** The stickers that the user has made from pictures. */
export function OwnStickers({ status, onRetry }: Props) {
  useLanguage()
  const store = useNotifier(emojiStoreProvider)
  const stickers = useWatch(emojiStoreProvider, ({ customEmojis }) => customEmojis)
  const add = useAddSticker()
  const [isOrganizing, setOrganizing] = useState(false)
  const [ticked, setTicked] = useState<readonly string[]>([])
  const organize = () => {
    setOrganizing(!isOrganizing)
    setTicked([])
  }
  const tick = (id: string) =>
    setTicked(ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id])
  const deleteTicked = () => {
    void store.deleteCustomEmojis(new Set(ticked))
    setTicked([])
  }
  const nameOf = (sticker: CustomEmojiItem) =>
    fill(localized(texts.sticker), { number: stickers.indexOf(sticker) + 1 })
  return (
    <>
      <div className={styles.tools}>
        <Button icon={<AddPhotoIcon />} onClick={() => void add()}>
          {localized(texts.add)}
        </Button>
        <Button look="outlined" onClick={organize}>
          {isOrganizing ? text('done') : localized(texts.organize)}
        </Button>
        {isOrganizing && (
          <Button
            look="text"
            destructive
            icon={<DeleteIcon />}
            disabled={ticked.length === 0}
            onClick={deleteTicked}
          >
            {localized(texts.delete)}
          </Button>
        )}
      </div>
      {stickers.length === 0 && <NoStickers status={status} onRetry={onRetry} />}
      <SortableList
        items={stickers}
        nameOf={nameOf}
        onMove={(id, place) => void store.moveCustomEmoji(id, place)}
      >
        {(sticker) =>
          isOrganizing ? (
            <label className={styles.main}>
              <OwnSticker sticker={sticker} name={nameOf(sticker)} />
              <RoundTick
                type="checkbox"
                checked={ticked.includes(sticker.id)}
                onChange={() => tick(sticker.id)}
              />
            </label>
          ) : (
            <>
              <div className={styles.main}>
                <OwnSticker sticker={sticker} name={nameOf(sticker)} />
              </div>
              <FavoriteButton code={favoriteCodeForCustom(sticker.id)} />
            </>
          )
        }
      </SortableList>
    </>
  )
}

function NoStickers({ status, onRetry }: Props) {
  if (status === 'loading') return <LoadingState />
  if (status === 'ready') return <SocialEmptyState title={localized(texts.none)} />
  return <ErrorState message={text('network_error')} onRetry={onRetry} />
}

const texts = {
  add: { zhCN: '从相册制作', zhTW: '從相簿製作', en: 'Create from Album' },
  organize: { zhCN: '整理', zhTW: '整理', en: 'Organize' },
  delete: { zhCN: '删除选中', zhTW: '刪除選取', en: 'Delete Selected' },
  none: { zhCN: '暂无自定义表情', zhTW: '暫無自訂表情', en: 'No custom emoji yet' },
  sticker: { zhCN: '自定义表情 {number}', zhTW: '自訂表情 {number}', en: 'Custom Emoji {number}' },
} satisfies Record<string, Texts>
