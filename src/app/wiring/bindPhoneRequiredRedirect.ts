import type { Container } from '@/core/container/Container'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { phoneDemandedProvider } from '@/shared/router/phoneDemandedProvider'
import { locationFor } from '@/shared/router/routeTable'

/** The server answers nothing more until the account has a phone number. */
export function bindPhoneRequiredRedirect(container: Container): () => void {
  const router = container.notifier(appRouterProvider)
  const page = locationFor('bindPhone')
  let refusedAccount = ''
  container.read(apiClientProvider).onPhoneBindRequired = () => {
    void reloadSettings(container)
    refusedAccount = container.read(accountProvider)
    container.notifier(phoneDemandedProvider).set(true)
    if (router.tabState().path !== page) router.go(page)
  }
  return container.listen(phoneDemandedProvider, (isDemanded) => {
    const isSameAccount = container.read(accountProvider) === refusedAccount
    if (isDemanded || !isSameAccount) return
    container.notifier(webSocketServiceProvider).announceGap()
  })
}

/** They should have said so. */
async function reloadSettings(container: Container): Promise<void> {
  await container.read(systemSettingsServiceProvider).clearCache()
  container.invalidate(systemSettingsProvider)
}
