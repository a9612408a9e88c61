import { deviceFileAddress } from '@/platform/deviceFileAddress'
import { nativeChannel } from '@/platform/nativeChannel'
import type { AlertKind } from './AlertKind'

const channel = nativeChannel('com.muv/system_tones')

/** The phone's own tones. Browsers have none. */
export const systemTones = {
  /** Where the one lies that the user has chosen. */
  async address(kind: AlertKind): Promise<string | undefined> {
    const path = await channel.invoke('path', { kind }).catch(() => undefined)
    return typeof path === 'string' && path.startsWith('/') ? deviceFileAddress(path) : undefined
  },

  /** Lets the user choose one; answers its name. Fails when the phone does not show them. */
  async pick(kind: AlertKind): Promise<string | undefined> {
    const title = await channel.invoke('pick', { kind })
    return typeof title === 'string' ? title : undefined
  },

  /** Puts one of the client's tones among them. */
  async add(tone: { asset: string; label: string }): Promise<boolean> {
    return (await channel.invoke('export', tone).catch(() => false)) === true
  },
}
