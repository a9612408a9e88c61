import type { Container } from '../../core/container/Container'
import { appRouterProvider } from '../../core/router/appRouterProvider'
import { phoneDemandedProvider } from '../../core/router/phoneDemandedProvider'
import { locationFor } from '../../core/router/routeTable'
import { apiClientProvider } from '../../core/services/api/apiClientProvider'
import { systemSettingsProvider } from '../../core/services/api/systemSettingsProvider'
import { systemSettingsServiceProvider } from '../../core/services/api/systemSettingsServiceProvider'

/** The server answers nothing more until the account has a phone number. */
export function bindPhoneRequiredRedirect(container: Container): void {
  const router = container.notifier(appRouterProvider)
  const page = locationFor('bindPhone')
  container.read(apiClientProvider).onPhoneBindRequired = () => {
    void reloadSettings(container)
    container.notifier(phoneDemandedProvider).set(true)
    if (router.tabState().path !== page) router.go(page)
  }
}

/** They should have said so. */
async function reloadSettings(container: Container): Promise<void> {
  await container.read(systemSettingsServiceProvider).clearCache()
  container.invalidate(systemSettingsProvider)
}
