import { provider } from '../container/provider'
import { useNotifier } from '../container/react'
import { accountProvider, authServiceProvider } from '../services/api/authServiceProvider'
import { systemSettingsProvider } from '../services/api/systemSettingsProvider'
import { AppRouter } from './AppRouter'
import type { Situation } from './redirect'

export const appRouterProvider = provider((ref) => {
  const situation = (): Situation => {
    const { status, user } = ref.read(authServiceProvider)
    const settings = ref.read(systemSettingsProvider).value
    return {
      status,
      phone: user?.phone ?? '',
      phoneRequired: settings?.requirePhoneBind ?? false,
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
  ref.listen(authServiceProvider, () => router.refresh())
  ref.listen(systemSettingsProvider, () => router.refresh())
  ref.onDispose(() => router.dispose())
  return router
})

export function useRouter(): AppRouter {
  return useNotifier(appRouterProvider)
}
