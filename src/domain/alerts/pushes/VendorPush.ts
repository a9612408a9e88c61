import { delay } from '@/core/utils/delay'
import type { Guard, Guards } from '@/core/utils/Guard'
import { isWithin } from '@/core/utils/isWithin'
import { Fields, isObject } from '@/core/utils/json'
import type { NativeChannel } from '@/platform/nativeChannel'
import { normalizePushChannel } from './normalizePushChannel'

const ASK_AGAIN_MS = 30 * 60_000
const RETRY_MS = 3_000
const MAX_FAILURES = 3

interface Parts {
  readonly channel: NativeChannel
  /** Void after a sign-out. */
  readonly work: Guards
  /** The way of the phone's first token, if it has one. */
  readonly primary: () => string | undefined
  /** Makes Google's pushes the first choice. */
  readonly fallBack: () => Promise<void>
}

/** The pushes of the phone's maker, which arrive where Google's do not. */
export class VendorPush {
  private preferred = 'fcm'
  private isReady = false
  private isIntegrated = false
  private failures = 0
  private askedAt: number | undefined

  constructor(private readonly parts: Parts) {}

  /** Google's pushes then only stand in for them. */
  get isPreferred(): boolean {
    return this.preferred !== 'fcm' && this.isReady
  }

  async initialize(): Promise<void> {
    try {
      const answer = await this.parts.channel.invoke('initializeVendorPush')
      const vendor = new Fields(isObject(answer) ? answer : {})
      this.preferred = normalizePushChannel(vendor.anyText('preferred_channel'))
      const isSet = (key: string) => isFlagSet(vendor.source[key], this.preferred)
      this.isReady = isSet('sdk_available') && isSet('config_ready')
      this.isIntegrated = vendor.isTrue('integrated')
    } catch (error) {
      console.debug('[Push Vendor] init error:', error)
      this.preferred = 'fcm'
      this.isReady = false
      this.isIntegrated = false
    }
  }

  /** Some native code asks for its token by itself. */
  async requestFirstToken(): Promise<void> {
    if (!this.isIntegrated) await this.requestToken()
  }

  /** The token arrives as an event. */
  async requestToken(channel = this.preferred): Promise<void> {
    if (channel === 'fcm') return
    this.askedAt = Date.now()
    if ((await this.isStarted(channel)) || channel !== this.preferred) return
    console.debug('[Push Vendor] preferred vendor token request not started, fallback to FCM')
    await this.fallBack()
  }

  /** For the return to the foreground. */
  async refreshToken(): Promise<void> {
    const hasToken = this.parts.primary() === this.preferred
    if (!hasToken && !isWithin(ASK_AGAIN_MS, this.askedAt)) await this.requestToken()
  }

  tokenArrived(channel: string): void {
    if (channel === this.preferred) this.failures = 0
  }

  registrationFailed(channel: string, reason: string): void {
    const guard = this.parts.work.next()
    if (guard.stale) return
    console.debug(`[Push Vendor] registration failed, channel=${channel} reason=${reason}`)
    const isGivenUp = channel === this.preferred && ++this.failures >= MAX_FAILURES
    if (this.parts.primary()) return
    if (isGivenUp) void this.fallBack()
    void this.requestLater(channel, guard)
  }

  /** Nobody is signed in any more. */
  reset(): void {
    this.failures = 0
    this.askedAt = undefined
    this.isIntegrated = false
  }

  private async requestLater(channel: string, guard: Guard): Promise<void> {
    await delay(RETRY_MS, guard.signal)
    if (!guard.stale) await this.requestToken(channel)
  }

  private fallBack(): Promise<void> {
    this.isReady = false
    return this.parts.fallBack()
  }

  private async isStarted(channel: string): Promise<boolean> {
    try {
      const answer = await this.parts.channel.invoke('requestVendorToken', { channel })
      return isObject(answer) && answer.started === true
    } catch (error) {
      console.debug('[Push Vendor] request token error:', error)
      return false
    }
  }
}

/** Makers write their flags as truth values, numbers or texts. */
function isFlagSet(flags: unknown, channel: string): boolean {
  const flag = channel !== 'fcm' && isObject(flags) ? flags[channel] : false
  return typeof flag === 'string' ? flag.toLowerCase() === 'true' : flag === true || isNonZero(flag)
}

const isNonZero = (value: unknown) => typeof value === 'number' && value !== 0
