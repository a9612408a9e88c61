import { localized } from '@/core/i18n/localized'
import SearchIcon from '~icons/ic/round-search'
import { usePanelActions } from './PanelScope'
import styles from './StoreEntry.module.css'

/** Looks like a search field and leads to the store, where one can search. */
export function StoreEntry() {
  const { openStore } = usePanelActions()
  return (
    <div className={styles.entry}>
      <button type="button" className={styles.search} onClick={() => openStore('store')}>
        <SearchIcon />
        <span className={styles.hint}>{localized(search)}</span>
      </button>
      <button type="button" className={styles.mine} onClick={() => openStore('mine')}>
        {localized(mine)}
      </button>
    </div>
  )
}

const search = { zhCN: '搜索表情商店', zhTW: '搜尋表情商店', en: 'Search Emoji Store' }
const mine = { zhCN: '我的表情', zhTW: '我的表情', en: 'My Emoji' }
