import type { AsyncValue } from '@/core/container/AsyncNotifier'
import { fill, localized } from '@/core/i18n/localized'
import type { DeviceInfo } from './DeviceInfo'

/** On how many devices the user is signed in, for what `desktopSessionsProvider` says. */
export function deviceCountText({ status, value }: AsyncValue<readonly DeviceInfo[]>): string {
  if (!value) return status === 'loading' ? '...' : '–'
  return fill(localized(devices), { count: value.length })
}

const devices = {
  zhCN: '{count} 台设备',
  zhTW: '{count} 台裝置',
  en: '{count} {count:device|devices}',
}
