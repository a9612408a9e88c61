import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import SearchIcon from '~icons/ic/round-search'
import styles from './SearchBox.module.css'

/** Leads to the search through everything. */
export function SearchBox() {
  useLanguage()
  const router = useRouter()
  return (
    <button
      type="button"
      className={styles.place}
      data-key="inbox-search-box"
      onClick={() => void router.push(locationFor('search'))}
    >
      <span className={styles.box}>
        <SearchIcon />
        {text('search')}
      </span>
    </button>
  )
}
