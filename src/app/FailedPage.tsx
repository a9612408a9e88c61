import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useNavigator } from '@/shared/router/page'
import { ErrorState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'

/** Stands in for a page that broke, or whose code could not be loaded. */
export function FailedPage({ onRetry }: { onRetry: () => void }) {
  useLanguage()
  const { canPop } = useNavigator()
  return (
    <Page leading={canPop ? undefined : 'none'}>
      <ErrorState message={text('network_error')} onRetry={onRetry} />
    </Page>
  )
}
