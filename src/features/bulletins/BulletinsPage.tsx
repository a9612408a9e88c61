import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import { bulletinsTitle, noBulletins } from '@/domain/bulletins/bulletinTexts'
import { useWindowPreview } from '@/shared/router/useWindowPreview'
import { Button } from '@/shared/widgets/Button'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import { BulletinBanner } from './BulletinBanner'
import { BulletinCard } from './BulletinCard'
import styles from './BulletinsPage.module.css'
import { useReadingReport } from './useReadingReport'

/** Everything that the service has told its users, the newest first. */
export function BulletinsPage() {
  useLanguage()
  useWindowPreview()
  const inbox = useWatch(bulletinProvider)
  const bulletins = useNotifier(bulletinProvider)
  const { reportAgain, tellFailure } = useReadingReport()
  const refresh = async () => {
    reportAgain()
    if (!(await bulletins.refresh())) tellFailure()
  }
  return (
    <Page title={localized(bulletinsTitle)} onRefresh={refresh}>
      <div className={styles.column}>
        {inbox.bannerText && <BulletinBanner inbox={inbox} />}
        {inbox.stage === 'loading' && <LoadingState />}
        {inbox.stage === 'failed' && (
          <ErrorState message={text('network_error')} onRetry={() => void bulletins.refresh()} />
        )}
        {inbox.stage === 'loaded' && (
          <div className={styles.cards}>
            {inbox.items.map((bulletin) => (
              <BulletinCard key={bulletin.id} bulletin={bulletin} />
            ))}
            {inbox.items.length === 0 && <p className={styles.end}>{localized(noBulletins)}</p>}
            {inbox.hasMore && <OlderButton onFailure={tellFailure} />}
          </div>
        )}
      </div>
    </Page>
  )
}

function OlderButton({ onFailure }: { onFailure: () => void }) {
  const bulletins = useNotifier(bulletinProvider)
  const [isLoading, setLoading] = useState(false)
  const load = async () => {
    setLoading(true)
    if (!(await bulletins.older())) onFailure()
    setLoading(false)
  }
  return (
    <Button look="text" wide busy={isLoading} onClick={load}>
      {localized({ zhCN: '查看更多', zhTW: '查看更多', en: 'Load more' })}
    </Button>
  )
}
