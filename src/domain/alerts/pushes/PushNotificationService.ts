import { Deferred } from '@/core/utils/Deferred'
import { delay } from '@/core/utils/delay'
import { Guards } from '@/core/utils/Guard'
import type { JsonObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { NativeChannel } from '@/platform/nativeChannel'
import type { Preferences } from '@/platform/preferences'
import { FirebaseMessaging } from './FirebaseMessaging'
import { GetuiSession } from './GetuiSession'
import { normalizePushChannel } from './normalizePushChannel'
import { PushTokens } from './PushTokens'
import { type EventHandlers, VendorEvents } from './VendorEvents'
import { VendorPush } from './VendorPush'

const VENDOR_RETRY_MS = 5_000
const REGISTRATION_LIMIT_MS = 20_000
/** Nobody waits longer for the end of a session. */
const FAREWELL_LIMIT_MS = 5_000

interface Parts {
  readonly api: Pick<ApiClient, 'post' | 'delete' | 'hasToken'>
  /** The signed-in user's uuid, or nothing. */
  readonly account: () => string
  /** Browsers receive none: there the service does nothing. */
  readonly receivesPushes: boolean
  /** The pushes of the phone's maker and of Getui. */
  readonly vendor: NativeChannel
  readonly firebase: NativeChannel
  readonly preferences: Pick<Preferences, 'boolean' | 'text' | 'set' | 'remove'>
  /** The native reminder announces messages over a connection of its own. */
  readonly isReminderRunning: () => Promise<boolean>
}

type Listener<Answer = void> = (push: JsonObject) => Promise<Answer>

/** Makes this phone known to the server for the signed-in account, and hands over what arrives. */
export class PushNotificationService {
  onNotificationReceived: Listener | undefined
  /** Answers whether the action was processed. */
  onNativeCallAction: Listener<boolean> | undefined
  readonly getui: GetuiSession

  private readonly tokens: PushTokens
  private readonly firebase: FirebaseMessaging
  private readonly vendor: VendorPush
  private readonly events: VendorEvents
  /** Between a sign-out and the next registration no token is taken. */
  private hold: Deferred | undefined
  private readonly work = new Guards(() => !this.hold)
  private clearing: Promise<void> | undefined
  private tapListener: Listener | undefined
  private waitingTap: JsonObject | undefined

  constructor(private readonly parts: Parts) {
    const { api, vendor: channel, preferences } = parts
    const { work } = this
    this.tokens = new PushTokens(api)
    this.firebase = new FirebaseMessaging(parts.firebase)
    this.getui = new GetuiSession({
      channel,
      preferences,
      account: () => (this.hold ? '' : parts.account()),
      deregister: (recipient) => this.deregisterGetui(recipient),
    })
    this.vendor = new VendorPush({
      channel,
      work,
      primary: () => this.tokens.primary?.address.channel,
      fallBack: () => this.takeFirebaseToken(),
    })
    this.events = new VendorEvents({ channel, work, handlers: this.handlers })
  }

  /** The tap that started the client comes before anybody listens: it waits here. */
  set onNotificationTapped(listener: Listener) {
    this.tapListener = listener
    const tap = this.waitingTap
    this.waitingTap = undefined
    if (tap) void listener(tap)
  }

  async tapped(push: JsonObject): Promise<void> {
    if (this.tapListener) await this.tapListener(push)
    else this.waitingTap = push
  }

  /** Makes this phone known to the server, for the signed-in user. */
  async register(): Promise<void> {
    if (!this.parts.receivesPushes) return
    while (this.clearing) await this.clearing
    this.hold?.resolve()
    this.hold = undefined
    const guard = this.work.next()
    const steps = [
      () => this.bindGetui(),
      () => this.vendor.initialize(),
      () => this.events.start(),
      () => this.vendor.requestFirstToken(),
      () => this.startFirebase(),
      () => delay(VENDOR_RETRY_MS, guard.signal),
    ]
    for (const step of steps) {
      await step()
      if (guard.stale) return
    }
    if (!this.tokens.primary) await this.vendor.requestToken()
  }

  /** For the return to the foreground. */
  async ensureTokenSynced(): Promise<void> {
    if (this.hold) return
    await this.vendor.refreshToken()
    await this.tokens.syncAll()
  }

  /** For the end of a session: no push for its account arrives here any more. */
  clearToken(): Promise<void> {
    if (!this.parts.receivesPushes) return Promise.resolve()
    this.clearing ??= this.clear().finally(() => {
      this.clearing = undefined
    })
    return this.clearing
  }

  /** After a sign-out, until the next account is registered. Fails when that takes too long. */
  async waitForRegistrationAfterLogout(): Promise<void> {
    if (!this.hold) return
    const limit = delay(REGISTRATION_LIMIT_MS).then(() => {
      throw new Error('No push registration after the sign-out')
    })
    await Promise.race([this.hold.promise, limit])
  }

  /** Whether the phone announces messages by itself while the client is not in front. */
  async useSystemMessageAlerts(): Promise<boolean> {
    const token = this.tokens.primary
    if (!token?.isSynced) return false
    return token.isChannelEnabled ?? !(await this.parts.isReminderRunning())
  }

  private async clear(): Promise<void> {
    this.hold ??= new Deferred()
    this.work.cancelAll()
    const end = new AbortController()
    const steps = [
      this.getui.stop(),
      this.tokens.dropAll().then(() => this.forgetOnServer(end.signal)),
      this.firebase.deleteToken(),
    ]
    this.vendor.reset()
    const logged = steps.map((step) =>
      step.catch((error) => console.debug('[Push] Token cleanup failed:', error)),
    )
    await Promise.race([Promise.all(logged), delay(FAREWELL_LIMIT_MS)])
    end.abort()
  }

  /** The server may still know tokens of an earlier run that this one has never seen. */
  private async forgetOnServer(signal: AbortSignal): Promise<void> {
    const { api } = this.parts
    if (api.hasToken) await api.delete('/user/push-token', { signal })
  }

  private async bindGetui(): Promise<void> {
    try {
      await this.getui.sync(this.parts.account())
    } catch {
      console.debug('[Push] Getui unavailable; retaining other routes')
    }
  }

  private async deregisterGetui(recipient: string): Promise<boolean> {
    await this.tokens.drop('getui')
    if (this.hold || this.parts.account() !== recipient) return false
    return (await this.parts.api.delete('/user/push-token/getui')).code === 0
  }

  private async startFirebase(): Promise<void> {
    try {
      await this.firebase.start({
        onToken: (token) => this.take(token, 'fcm'),
        onReceived: (push) => void this.onNotificationReceived?.(push),
        onTapped: (push) => void this.tapped(push),
      })
      await this.takeFirebaseToken()
    } catch (error) {
      console.debug('[Push FCM] Initialization failed:', error)
    }
  }

  private async takeFirebaseToken(): Promise<void> {
    try {
      const token = await this.firebase.token()
      if (token) this.take(token, 'fcm')
    } catch (error) {
      console.debug('[Push FCM] Failed to get token:', error)
    }
  }

  private take(token: string, channel: string): void {
    if (this.hold || !token) return
    // Calls still come through Google where the maker's own pushes carry the messages.
    const secondary = channel === 'getui' || (channel === 'fcm' && this.vendor.isPreferred)
    this.vendor.tokenArrived(channel)
    void this.tokens.take({ token, channel, secondary })
  }

  private readonly handlers: EventHandlers = {
    onToken: (event) => {
      const channel = normalizePushChannel(event.anyText('channel'))
      const isWanted =
        channel !== 'getui' || this.getui.accepts(event.anyText('recipient_uuid', ''))
      if (isWanted) this.take(event.anyText('token', ''), channel)
    },
    onRegistrationFailed: (event) =>
      this.vendor.registrationFailed(
        normalizePushChannel(event.anyText('channel')),
        event.anyText('reason', 'unknown'),
      ),
    onNotification: ({ source }) => this.onNotificationReceived?.(source),
    onNotificationTap: ({ source }) => this.tapped(source),
    onNativeCallAction: async ({ source }) => {
      const isProcessed = await this.onNativeCallAction?.(source)
      if (!isProcessed) throw new Error('native call action was not processed')
    },
  }
}
