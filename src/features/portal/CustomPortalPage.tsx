import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { LinkUtils } from '@/core/utils/LinkUtils'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { Button } from '@/shared/widgets/Button'
import { ErrorState, LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import GlobeIcon from '~icons/ic/outline-language'
import OpenIcon from '~icons/ic/round-open-in-new'

/** Leads to the one web site that the service has a tab for. */
export function CustomPortalPage() {
  useLanguage()
  const title = useWatch(systemSettingsProvider, ({ value }) => value?.portalTitle)
  return (
    <Page leading="none" title={title || text('tab_portal')}>
      <Portal />
    </Page>
  )
}

function Portal() {
  useLanguage()
  const container = useContainer()
  const { status, value: settings } = useWatch(systemSettingsProvider)
  if (!settings) {
    if (status === 'loading') return <LoadingState />
    const retry = () => container.invalidate(systemSettingsProvider)
    return <ErrorState message={text('portal_unavailable')} onRetry={retry} />
  }
  if (!settings.hasCustomPortal) {
    return (
      <MobileStatusView
        icon={<GlobeIcon />}
        title={text('portal_unavailable')}
        message={text('portal_disabled_hint')}
      />
    )
  }
  const open = (
    <Button icon={<OpenIcon />} onClick={() => void LinkUtils.openLink(settings.portalUrl)}>
      {text('portal_open')}
    </Button>
  )
  return <MobileStatusView action={open} />
}
