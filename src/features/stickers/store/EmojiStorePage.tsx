import { useCallback, useEffect, useState } from 'react'
import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { stickerCatalogProvider } from '@/domain/stickers/stickerCatalogProvider'
import { AppBar } from '@/shared/widgets/AppBar'
import { FormCanvas } from '@/shared/widgets/FormCanvas'
import { TabBar } from '@/shared/widgets/TabBar'
import { TabPages } from '@/shared/widgets/TabPages'
import type { StoreTab } from '../openEmojiStore'
import styles from './EmojiStorePage.module.css'
import { OwnPacks } from './OwnPacks'
import { type LoadStatus, OwnStickers } from './OwnStickers'
import { PackShop } from './PackShop'

const tabs = [
  { id: 'store', name: { zhCN: '商店', zhTW: '商店', en: 'Store' } },
  { id: 'mine', name: { zhCN: '我的表情', zhTW: '我的表情', en: 'My Stickers' } },
  { id: 'create', name: { zhCN: '制作表情', zhTW: '製作表情', en: 'Create' } },
] satisfies { id: StoreTab; name: Texts }[]

const nameOf = ({ name }: { name: Texts }) => localized(name)

/** All sticker packs, those of the user, and the stickers that the user has made. */
export function EmojiStorePage({ initialTab }: { initialTab: StoreTab }) {
  useLanguage()
  const { status, load } = useStoreLoad()
  const [selected, select] = useState<string>(initialTab)
  return (
    <FormCanvas>
      <AppBar title={localized(title)} />
      <div className={styles.tabs}>
        <TabBar
          labels={tabs.map(nameOf)}
          selected={tabs.findIndex(({ id }) => id === selected)}
          onSelect={(index) => select(tabs[index]?.id ?? selected)}
        />
      </div>
      <TabPages
        className={styles.pages}
        tabs={tabs}
        selected={selected}
        onSelect={select}
        nameOf={nameOf}
        reach={tabs.length}
      >
        {({ id }) => {
          if (id === 'store') return <PackShop />
          return id === 'mine' ? <OwnPacks /> : <OwnStickers status={status} onRetry={load} />
        }}
      </TabPages>
    </FormCanvas>
  )
}

/** What the device has is shown meanwhile. */
function useStoreLoad() {
  const store = useNotifier(emojiStoreProvider)
  const catalog = useNotifier(stickerCatalogProvider)
  const [status, setStatus] = useState<LoadStatus>('loading')
  const load = useCallback(async () => {
    setStatus('loading')
    setStatus((await store.load()) ? 'ready' : 'failed')
  }, [store])
  useEffect(() => {
    void load()
    void catalog.load()
  }, [load, catalog])
  return { status, load }
}

const title = { zhCN: '表情商店', zhTW: '表情商店', en: 'Sticker Store' }
