import type { Fields } from '@/core/utils/json'

/** A device on which the user is signed in. */
export interface DeviceInfo {
  /** The server's number of the entry; a device may have several. */
  readonly id: number
  readonly deviceId: string
  /** Such as `android`, `macos` or `web`. */
  readonly deviceType: string
  readonly deviceName: string
  readonly ip: string
  /** The one that asks. */
  readonly isCurrent: boolean
  readonly hasActiveSession: boolean
  readonly lastActive: Date
}

export const readDevice = (device: Fields): DeviceInfo => ({
  id: device.looseInteger('id', 0),
  deviceId: device.anyText('device_id', '').trim(),
  deviceType: device.anyText('device_type', '').toLowerCase(),
  deviceName: device.anyText('device_name', ''),
  ip: device.anyText('ip', ''),
  isCurrent: device.isTrue('is_current'),
  hasActiveSession: device.isTrue('has_active_session'),
  lastActive: device.looseDate('last_active') ?? new Date(),
})

/** Each device once, this one first, then those that were used last. */
export function eachDeviceOnce(entries: readonly DeviceInfo[]): DeviceInfo[] {
  const newestFirst = entries.filter(({ deviceId }) => deviceId).sort(byUse)
  const newest = new Map<string, DeviceInfo>()
  for (const entry of newestFirst) {
    if (!newest.has(entry.deviceId)) newest.set(entry.deviceId, entry)
  }
  return [...newest.values()]
}

const byUse = (a: DeviceInfo, b: DeviceInfo) =>
  Number(b.isCurrent) - Number(a.isCurrent) ||
  b.lastActive.getTime() - a.lastActive.getTime() ||
  b.id - a.id
