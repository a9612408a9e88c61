import { delay } from '@/core/utils/delay'
import { isObject } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import type { NativeChannel } from '@/platform/nativeChannel'
import type { Preferences } from '@/platform/preferences'
import { type GetuiDiagnostics, readGetuiDiagnostics } from './GetuiDiagnostics'

const DIAGNOSTICS_LIMIT_MS = 10_000

interface Parts {
  readonly channel: NativeChannel
  readonly preferences: Pick<Preferences, 'boolean' | 'text' | 'set' | 'remove'>
  /** For whom pushes may arrive now; empty when nobody is signed in. */
  readonly account: () => string
  /** The server forgets the account's token; false when it did not. */
  readonly deregister: (recipient: string) => Promise<boolean>
}

/** What the device remembers of an account's choice. */
export const getuiKeys = (recipient: string) => ({
  consent: `getui.consent.${recipient}`,
  /** The user does not want it any more, and the server does not know yet. */
  detach: `getui.detach.${recipient}`,
  installation: `getui.install.${recipient}`,
  asked: `getui.asked.${recipient}`,
})

/** An outside push service on the phone, which runs only for accounts that have agreed to it. */
export class GetuiSession {
  private recipient = ''
  /** The native side does one thing at a time. */
  private readonly queue = new SerialQueue()

  constructor(private readonly parts: Parts) {}

  /** Whether this phone has the service. Browsers have not. */
  async available(): Promise<boolean> {
    try {
      return (await this.parts.channel.invoke('getGetuiAvailability')) === true
    } catch {
      return false
    }
  }

  /** Whether the account has agreed. */
  async enabled(recipient: string): Promise<boolean> {
    if (!(await this.available())) return false
    await this.prepare(recipient)
    return this.hasConsent(recipient)
  }

  /** Call it before anything that was stored is read: it may come from another phone's backup. */
  prepare(recipient: string): Promise<void> {
    return this.queue.run(() => this.checkInstallation(recipient))
  }

  /** Lets the native side do what the account has chosen. `consent` is a new choice. */
  sync(recipient: string, consent?: boolean): Promise<void> {
    return this.queue.run(async () => {
      if (!this.isSignedIn(recipient) || !(await this.available())) return
      await this.checkInstallation(recipient)
      if (!this.isSignedIn(recipient)) return
      const { preferences } = this.parts
      const keys = getuiKeys(recipient)
      if (consent !== undefined) await preferences.set(keys.consent, consent)
      if (consent === false) await preferences.set(keys.detach, true)
      if (!this.isSignedIn(recipient)) return
      if (await this.hasConsent(recipient)) await this.bind(recipient)
      else await this.unbind(recipient)
    })
  }

  /** For the end of a session; what the account has chosen stays. */
  stop(): Promise<void> {
    this.recipient = ''
    return this.queue.run(async () => {
      this.recipient = ''
      if (await this.available()) await this.parts.channel.invoke('setGetuiSession')
    })
  }

  /** Whether pushes for this account may arrive now. */
  accepts(recipient: string): boolean {
    return recipient !== '' && recipient === this.recipient && this.isSignedIn(recipient)
  }

  async diagnostics(
    recipient: string,
    { reconnect = false, refresh = false } = {},
  ): Promise<GetuiDiagnostics | undefined> {
    if (!this.isSignedIn(recipient) || !(await this.enabled(recipient))) return undefined
    if (reconnect && !this.accepts(recipient)) await this.sync(recipient)
    if (!this.accepts(recipient)) return undefined
    const answer = await Promise.race([
      this.parts.channel.invoke('getGetuiDiagnostics', {
        recipient_uuid: recipient,
        refresh: refresh || reconnect,
        reconnect,
      }),
      delay(DIAGNOSTICS_LIMIT_MS),
    ])
    return isObject(answer) && this.accepts(recipient) ? readGetuiDiagnostics(answer) : undefined
  }

  /** Whether the connection is shared with other apps. False when that could not be changed. */
  async setLinkMerge(recipient: string, enabled: boolean): Promise<boolean> {
    const isApplied = await this.queue.run(async () => {
      if (!this.accepts(recipient)) return false
      const args = { recipient_uuid: recipient, enabled }
      return (await this.parts.channel.invoke('setGetuiLinkMerge', args)) === true
    })
    return isApplied && this.accepts(recipient)
  }

  private isSignedIn(recipient: string): boolean {
    return recipient !== '' && recipient === this.parts.account()
  }

  private async hasConsent(recipient: string): Promise<boolean> {
    return (await this.parts.preferences.boolean(getuiKeys(recipient).consent)) === true
  }

  private async bind(recipient: string): Promise<void> {
    const { channel, preferences } = this.parts
    await preferences.remove(getuiKeys(recipient).detach)
    if (!this.isSignedIn(recipient)) return
    // Its token may arrive before the answer.
    this.recipient = recipient
    const args = { recipient_uuid: recipient, consented: true }
    const isBound = await channel.invoke('setGetuiSession', args).catch(() => false)
    if (isBound === true) return
    this.recipient = ''
    throw new Error('Getui unavailable')
  }

  private async unbind(recipient: string): Promise<void> {
    const { channel, preferences, deregister } = this.parts
    const { detach } = getuiKeys(recipient)
    this.recipient = ''
    await channel.invoke('setGetuiSession')
    if (!(await preferences.boolean(detach)) || !this.isSignedIn(recipient)) return
    if (!(await deregister(recipient))) throw new Error('Pending push deregistration')
    await preferences.remove(detach)
  }

  /** A choice that was made on another phone does not count here. */
  private async checkInstallation(recipient: string): Promise<void> {
    const { channel, preferences } = this.parts
    const { installation, ...choices } = getuiKeys(recipient)
    const current = await channel.invoke('getGetuiInstallId')
    if (typeof current !== 'string' || !current) throw new Error('Missing push installation')
    const known = await preferences.text(installation)
    if (known === current) return
    if (known !== undefined || (await this.isForeignConsent(recipient))) {
      await Promise.all(Object.values(choices).map((key) => preferences.remove(key)))
    }
    await preferences.set(installation, current)
  }

  /** Older versions did not store on which phone the user has agreed. */
  private async isForeignConsent(recipient: string): Promise<boolean> {
    if (!(await this.hasConsent(recipient))) return false
    return (await this.parts.channel.invoke('getGetuiLocalOwner')) !== recipient
  }
}
