import { provider } from '@/core/container/provider'
import { useNotifier } from '@/core/container/react'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { AppRouter } from './AppRouter'
import { phoneDemandedProvider } from './phoneDemandedProvider'
import type { Situation } from './redirect'
import { tabInstead } from './tabs'

export const appRouterProvider = provider((ref) => {
  const situation = (): Situation => {
    const { status, user } = ref.read(authServiceProvider)
    const settings = ref.read(systemSettingsProvider).value
    return {
      status,
      phone: user?.phone ?? '',
      phoneRequired: settings?.requirePhoneBind ?? false,
      phoneDemanded: ref.read(phoneDemandedProvider),
      features: settings && {
        register: settings.allowRegister,
        wallet: settings.showWallet,
        discover: settings.showDiscover,
        momentsTab: settings.showMomentTab,
        membership: settings.showMembership,
      },
    }
  }
  const router = new AppRouter({ situation, account: () => ref.read(accountProvider) })
  const leaveHiddenTab = () => {
    const settings = ref.read(systemSettingsProvider).value
    const tab = router.hasTabs ? tabInstead(router.tabState().branch, settings) : undefined
    if (tab !== undefined) router.switchBranch(tab)
  }
  ref.onDispose(router.subscribe(leaveHiddenTab))
  ref.listen(authServiceProvider, () => router.refresh())
  ref.listen(systemSettingsProvider, () => {
    leaveHiddenTab()
    router.refresh()
  })
  ref.onDispose(() => router.dispose())
  return router
})

export function useRouter(): AppRouter {
  return useNotifier(appRouterProvider)
}
