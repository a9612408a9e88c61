type PlatformName = 'android' | 'ios' | 'web'

interface Shell {
  getPlatform?(): PlatformName
  isNativePlatform?(): boolean
  isPluginAvailable?(name: string): boolean
}

const shell = () => (globalThis as { Capacitor?: Shell }).Capacitor

/** True inside the native shell on Android and iOS; false in a browser and in Node.js. */
export function isNative(): boolean {
  return shell()?.isNativePlatform?.() ?? false
}

export function platformName(): PlatformName {
  return shell()?.getPlatform?.() ?? 'web'
}

/** Whether this native code was built into the shell. */
export function hasPlugin(name: string): boolean {
  return isNative() && (shell()?.isPluginAvailable?.(name) ?? false)
}
