import type { AsyncValue } from '@/core/container/AsyncNotifier'
import { fill, localized } from '@/core/i18n/localized'
import { anyText, type JsonObject } from '@/core/utils/json'

/** On how many devices the user is signed in, for what `desktopSessionsProvider` says. */
export function deviceCountText({ status, value }: AsyncValue<readonly JsonObject[]>): string {
  if (!value) return status === 'loading' ? '...' : '–'
  const ids = new Set(value.map((device) => anyText(device.device_id)?.trim()).filter(Boolean))
  return fill(localized(devices), { count: ids.size || value.length })
}

const devices = {
  zhCN: '{count} 台设备',
  zhTW: '{count} 台裝置',
  en: '{count} {count:device|devices}',
}
