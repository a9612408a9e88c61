import { localized } from '@/core/i18n/localized'
import HistoryIcon from '~icons/ic/round-history'
import FlameIcon from '~icons/ic/round-local-fire-department'
import styles from './Suggestions.module.css'

/** Words that one may look for. */
export function Suggestions({ onChoose }: { onChoose: (keyword: string) => void }) {
  return (
    <div className={styles.place}>
      <h2 className={styles.heading}>
        <FlameIcon className={styles.flame} />
        {localized(trending)}
      </h2>
      <div className={styles.chips}>
        {keywords.map(localized).map((keyword) => (
          <button
            key={keyword}
            type="button"
            className={styles.chip}
            onClick={() => onChoose(keyword)}
          >
            #{keyword}
          </button>
        ))}
      </div>
      <h2 className={styles.heading}>
        <HistoryIcon />
        {localized(history)}
      </h2>
      <p className={styles.nothing}>{localized(noHistory)}</p>
    </div>
  )
}

const trending = { zhCN: '热门搜索', zhTW: '熱門搜尋', en: 'Trending Searches' }
const history = { zhCN: '搜索历史', zhTW: '搜尋歷史', en: 'Search History' }
const noHistory = { zhCN: '暂无搜索历史', zhTW: '暫無搜尋歷史', en: 'No search history' }
const keywords = [
  { zhCN: '科技', zhTW: '科技', en: 'Tech' },
  { zhCN: '生活', zhTW: '生活', en: 'Life' },
  { zhCN: '音乐', zhTW: '音樂', en: 'Music' },
  { zhCN: '旅行', zhTW: '旅行', en: 'Travel' },
  { zhCN: '美食', zhTW: '美食', en: 'Food' },
  { zhCN: '摄影', zhTW: '攝影', en: 'Photo' },
]
