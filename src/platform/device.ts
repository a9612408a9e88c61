import { isNative, platformName } from './shell'

interface BrowserAgent {
  readonly platform?: string
  getHighEntropyValues?(hints: string[]): Promise<{ model?: string }>
}

/** Brand and model as the maker writes them, for the list of signed-in devices. */
export async function deviceName(): Promise<string> {
  if (isNative()) {
    const { Device } = await import('@capacitor/device')
    const { manufacturer, model } = await Device.getInfo()
    return [manufacturer, model].filter(Boolean).join(' ')
  }
  const details = await browserAgent()
    ?.getHighEntropyValues?.(['model'])
    .catch(() => undefined)
  return details?.model || /iPhone|iPad/.exec(globalThis.navigator?.userAgent)?.[0] || 'Android'
}

const browserAgent = () =>
  (globalThis.navigator as (Navigator & { userAgentData?: BrowserAgent }) | undefined)
    ?.userAgentData

/** Such as "Android 16"; a browser only tells which system it is, if at all. */
export async function systemName(): Promise<string> {
  if (isNative()) {
    const { Device } = await import('@capacitor/device')
    const { platform, osVersion } = await Device.getInfo()
    return `${platform === 'ios' ? 'iOS' : 'Android'} ${osVersion}`
  }
  return browserAgent()?.platform ?? ''
}

/** Android's emulators cannot carry calls. */
export async function isEmulator(): Promise<boolean> {
  if (platformName() !== 'android') return false
  const { Device } = await import('@capacitor/device')
  return (await Device.getInfo()).isVirtual
}

export interface AppPackage {
  version: string
  buildNumber: string
}

export async function appPackage(): Promise<AppPackage> {
  if (!isNative()) return { version: __APP_VERSION__, buildNumber: __APP_BUILD__ }
  const { App } = await import('@capacitor/app')
  const { version, build } = await App.getInfo()
  return { version, buildNumber: build }
}
