import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { LinkUtils } from '@/core/utils/LinkUtils'
import { Button } from '@/shared/widgets/Button'
import { Page } from '@/shared/widgets/Page'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { Spinner } from '@/shared/widgets/Spinner'
import RefreshIcon from '~icons/ic/round-refresh'
import { DiscoverEntry } from './DiscoverEntry'
import styles from './DiscoverPage.module.css'
import { discoverEntriesProvider, refreshDiscoverEntries } from './discoverEntriesProvider'
import { EntryIcon } from './EntryIcon'

/** The links that the service publishes. */
export function DiscoverPage() {
  useLanguage()
  const container = useContainer()
  return (
    <div className={styles.page}>
      <Page
        leading="none"
        title={<span className={styles.title}>{text('discover_title')}</span>}
        onRefresh={() => refreshDiscoverEntries(container)}
      >
        <Entries />
      </Page>
    </div>
  )
}

function Entries() {
  useLanguage()
  const container = useContainer()
  const { status, value } = useWatch(discoverEntriesProvider)
  if (status === 'failed') {
    return (
      <div className={styles.note}>
        <Button
          look="text"
          icon={<RefreshIcon width={18} height={18} />}
          onClick={() => container.invalidate(discoverEntriesProvider)}
        >
          {localized(failed)}
        </Button>
      </div>
    )
  }
  if (!value) {
    return (
      <div className={styles.note}>
        <Spinner size={20} />
      </div>
    )
  }
  return (
    <PreferenceGroup>
      {value.map((entry, index) => (
        <PreferenceRow
          key={index}
          icon={<EntryIcon entry={entry} />}
          title={DiscoverEntry.titleOf(entry)}
          onTap={() => void LinkUtils.openLink(entry.url)}
        />
      ))}
    </PreferenceGroup>
  )
}

const failed = {
  zhCN: '加载失败，点此重试',
  zhTW: '載入失敗，點此重試',
  en: 'Could not load links. Retry',
}
