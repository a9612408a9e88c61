import type { DeviceInfo } from './DeviceInfo'

const desktopTypes = ['windows', 'macos', 'linux', 'desktop', 'web', 'pc', 'mac']

/** The other computers on which the user is signed in. */
export function activeDesktopIds(devices: readonly DeviceInfo[]): ReadonlySet<string> {
  const active = devices.filter(
    ({ deviceType, hasActiveSession, isCurrent }) =>
      hasActiveSession && !isCurrent && desktopTypes.includes(deviceType),
  )
  return new Set(active.map(({ deviceId }) => deviceId))
}
