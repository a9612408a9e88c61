import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { IconButton } from '@/shared/widgets/IconButton'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import DeleteIcon from '~icons/ic/outline-delete'
import { PackHeading } from '../PackHeading'
import { useInstalledPacks } from '../useInstalledPacks'
import { packTexts } from './packTexts'
import styles from './rows.module.css'
import { SortableList } from './SortableList'

/** The user's packs, in the order of their tabs in the emoji panel. */
export function OwnPacks() {
  useLanguage()
  const store = useNotifier(emojiStoreProvider)
  const packs = useInstalledPacks()
  if (packs.length === 0) return <SocialEmptyState title={localized(texts.none)} />
  return (
    <SortableList
      items={packs}
      nameOf={StickerPack.localizedName}
      onMove={(id, place) => void store.movePack(id, place)}
    >
      {(pack) => (
        <>
          <div className={styles.main}>
            <PackHeading pack={pack} size={40} note={localized(texts.howToMove)} />
          </div>
          <IconButton
            className={styles.delete}
            icon={<DeleteIcon />}
            label={`${localized(packTexts.remove)}: ${StickerPack.localizedName(pack)}`}
            onClick={() => void store.removePack(pack.id)}
          />
        </>
      )}
    </SortableList>
  )
}

const texts = {
  none: {
    zhCN: '还没有添加表情包，请到商店添加',
    zhTW: '還沒有新增表情包，請到商店新增',
    en: 'No sticker packs added yet. Open the store to add one.',
  },
  howToMove: {
    zhCN: '长按右侧拖动可排序',
    zhTW: '長按右側拖動可排序',
    en: 'Long press and drag on the right to reorder',
  },
} satisfies Record<string, Texts>
