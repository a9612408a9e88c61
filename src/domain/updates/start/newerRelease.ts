import { fill, localized } from '@/core/i18n/localized'
import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import type { AppPackage } from '@/platform/device'
import { compareAppVersionOrder } from './compareAppVersionOrder'
import { fullVersion } from './fullVersion'
import { normalizeAndroidStoreDistributionUrl } from './normalizeAndroidStoreDistributionUrl'

/** A newer version of the whole app. */
export interface AppRelease {
  readonly isForced: boolean
  readonly currentVersion: string
  readonly targetVersion: string
  readonly message: string
  /** Where people get it. */
  readonly url: string
}

/** Nothing when the installed version is as new, or when nobody could get the newer one. */
export function newerRelease(
  settings: SystemSettings,
  installed: AppPackage,
): AppRelease | undefined {
  const targetVersion = settings.appVersionAndroid.trim()
  const currentVersion = fullVersion(installed)
  if (!targetVersion || compareAppVersionOrder(targetVersion, currentVersion) < 1) return undefined
  const url = normalizeAndroidStoreDistributionUrl(settings.appUpdateUrl)
  if (!url) {
    console.debug('[Splash] Ignoring a new version without an approved link')
    return undefined
  }
  const message =
    settings.appUpdateMessage.trim() || fill(localized(isAvailable), { latest: targetVersion })
  return { isForced: settings.appForceUpdate, currentVersion, targetVersion, message, url }
}

const isAvailable = {
  zhCN: '检测到新版本（{latest}），请更新后继续使用。',
  zhTW: '偵測到新版本（{latest}），請更新後繼續使用。',
  en: 'A new version ({latest}) is available. Please update to continue.',
}
