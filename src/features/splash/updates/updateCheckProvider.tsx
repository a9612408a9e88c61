import { provider } from '@/core/container/provider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import {
  type HotUpdateProgress,
  hotUpdateSdkAdapterProvider,
} from '@/domain/updates/HotUpdateSdkAdapter'
import { hotUpdateServiceProvider } from '@/domain/updates/hotUpdateServiceProvider'
import { HotUpdateInstallTracker } from '@/domain/updates/start/HotUpdateInstallTracker'
import { UpdateCheck } from '@/domain/updates/start/UpdateCheck'
import { connectivity } from '@/platform/connectivity'
import { appPackage } from '@/platform/device'
import { preferences } from '@/platform/preferences'
import { showDialog } from '@/shared/widgets/showDialog'
import { installProgressProvider, ProgressDialog } from './ProgressDialog'
import { offerPatch, offerRelease, tell } from './updateDialogs'

export const updateCheckProvider = provider((ref) => {
  const showProgress = () => {
    const progress = ref.notifier(installProgressProvider)
    progress.set(undefined)
    const dialog = new AbortController()
    void showDialog(<ProgressDialog />, { dismissible: false, signal: dialog.signal })
    return { update: (news: HotUpdateProgress) => progress.set(news), close: () => dialog.abort() }
  }
  return new UpdateCheck({
    installedApp: appPackage,
    isOffline: async () => (await connectivity.current()) === 'none',
    settings: ref.notifier(systemSettingsServiceProvider),
    account: () => ref.read(accountProvider),
    updates: ref.notifier(hotUpdateServiceProvider),
    adapter: ref.notifier(hotUpdateSdkAdapterProvider),
    tracker: new HotUpdateInstallTracker(preferences),
    offerRelease,
    offerPatch,
    showProgress,
    tell,
  })
})
