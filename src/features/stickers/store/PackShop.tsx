import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { stickerCatalogProvider } from '@/domain/stickers/stickerCatalogProvider'
import { Button } from '@/shared/widgets/Button'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { SearchField } from '@/shared/widgets/SearchField'
import { showSheet } from '@/shared/widgets/showDialog'
import { PackHeading } from '../PackHeading'
import { PackSheet } from './PackSheet'
import { packTexts, stickerCount } from './packTexts'
import styles from './rows.module.css'

/** All packs that there are. */
export function PackShop() {
  useLanguage()
  const [query, setQuery] = useState('')
  const packs = useWatch(stickerCatalogProvider)
  return (
    <>
      <div className={styles.search}>
        <SearchField placeholder={localized(search)} value={query} onChange={setQuery} />
      </div>
      <PreferenceGroup>
        {packsFound(packs, query).map((pack) => (
          <Row key={pack.id} pack={pack} />
        ))}
      </PreferenceGroup>
    </>
  )
}

const search = { zhCN: '搜索表情包', zhTW: '搜尋表情包', en: 'Search sticker packs' }

function packsFound(packs: readonly StickerPack[], query: string): readonly StickerPack[] {
  const wanted = query.trim().toLowerCase()
  return packs.filter((pack) =>
    [
      pack.name,
      pack.description,
      StickerPack.localizedName(pack),
      StickerPack.localizedDescription(pack),
    ].some((text) => text.toLowerCase().includes(wanted)),
  )
}

function Row({ pack }: { pack: StickerPack }) {
  const store = useNotifier(emojiStoreProvider)
  const isAdded = useWatch(emojiStoreProvider, ({ installedPackIds: ids }) => ids.includes(pack.id))
  const label = localized(isAdded ? packTexts.added : packTexts.add)
  const toggle = () => {
    GlobalHaptics.selection()
    void (isAdded ? store.removePack(pack.id) : store.addPack(pack.id))
  }
  const open = () => void showSheet(<PackSheet pack={pack} />, { heights: [SHEET_HEIGHT] })
  return (
    <div className={styles.row}>
      <button type="button" className={styles.main} onClick={open}>
        <PackHeading pack={pack} size={40} note={stickerCount(pack)} />
      </button>
      <Button
        look="tonal"
        aria-label={`${label}: ${StickerPack.localizedName(pack)}`}
        onClick={toggle}
      >
        {label}
      </Button>
    </div>
  )
}

/** A part of the screen's height. */
const SHEET_HEIGHT = 0.66
