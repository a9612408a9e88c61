interface Shell {
  isNativePlatform?(): boolean
  isPluginAvailable?(name: string): boolean
}

const shell = () => (globalThis as { Capacitor?: Shell }).Capacitor

/** True inside the native shell on Android and iOS; false in a browser and in Node.js. */
export function isNative(): boolean {
  return shell()?.isNativePlatform?.() ?? false
}

/** Whether this native code was built into the shell. */
export function hasPlugin(name: string): boolean {
  return isNative() && (shell()?.isPluginAvailable?.(name) ?? false)
}
