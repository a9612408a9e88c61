import { Fields, type JsonObject } from '@/core/utils/json'

const desktopTypes = ['windows', 'macos', 'linux', 'desktop', 'web', 'pc', 'mac']

/** The other computers on which the user is signed in, of all devices that the server lists. */
export function activeDesktopIds(devices: readonly JsonObject[]): ReadonlySet<string> {
  const ids = devices
    .map((device) => new Fields(device))
    .filter((device) => device.isTrue('has_active_session') && !device.isTrue('is_current'))
    .filter((device) => desktopTypes.includes(device.anyText('device_type', '').toLowerCase()))
    .map((device) => device.anyText('device_id', '').trim())
  return new Set(ids.filter(Boolean))
}
