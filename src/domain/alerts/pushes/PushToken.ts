import { delay } from '@/core/utils/delay'
import { Guard } from '@/core/utils/Guard'
import { isWithin } from '@/core/utils/isWithin'
import { isObject } from '@/core/utils/json'
import { Timer } from '@/core/utils/Timer'
import type { ApiClient } from '@/domain/api/ApiClient'

/** After so long the server is told again. */
const KNOWN_FOR_MS = 6 * 60 * 60_000
const MAX_TRIES = 4
const TRY_PAUSE_MS = 2_000
/** Doubled with every failure, up to 8 minutes. */
const RETRY_MS = 30_000
const MAX_DOUBLINGS = 4
const SETTLE_MS = 5_000

export interface PushAddress {
  readonly token: string
  /** On which way the pushes come, such as `fcm`. */
  readonly channel: string
  /** Only used where the first choice of the phone does not do. */
  readonly secondary: boolean
}

/** One address of this phone, made known to the server and kept known. */
export class PushToken {
  /** Whether the server uses this way at all, if it has said so. */
  isChannelEnabled: boolean | undefined
  private knownSince: number | undefined
  private failures = 0
  private readonly retry = new Timer()
  private readonly guard = new Guard()
  private upload: Promise<void> | undefined

  constructor(
    private readonly api: Pick<ApiClient, 'post' | 'hasToken'>,
    readonly address: PushAddress,
  ) {}

  /** Whether the server knows it. */
  get isSynced(): boolean {
    return this.knownSince !== undefined
  }

  /** Tells the server, unless it has heard of it lately. What fails is repeated later. */
  sync(): Promise<void> {
    if (this.guard.stale || isWithin(KNOWN_FOR_MS, this.knownSince)) return Promise.resolve()
    this.upload ??= this.tellServer().finally(() => {
      this.upload = undefined
    })
    return this.upload
  }

  /** It counts no more. Settles when nothing of it is on its way. */
  async drop(): Promise<void> {
    this.guard.cancel()
    this.retry.stop()
    await Promise.race([this.upload, delay(SETTLE_MS)])
  }

  private async tellServer(): Promise<void> {
    const isKnown = await this.post()
    if (this.guard.stale) return
    this.knownSince = isKnown ? Date.now() : undefined
    this.failures = isKnown ? 0 : this.failures + 1
    if (isKnown) this.retry.stop()
    else if (!this.retry.isRunning) {
      const pause = RETRY_MS * 2 ** Math.min(this.failures, MAX_DOUBLINGS)
      this.retry.start(pause, () => void this.sync())
    }
  }

  private async post(): Promise<boolean> {
    const { token, channel, secondary } = this.address
    const body = { push_token: token, device_type: 'android', push_channel: channel, secondary }
    const { signal } = this.guard
    for (let tries = 1; this.api.hasToken && !this.guard.stale; tries++) {
      const { code, data } = await this.api.post('/user/push-token', body, { signal })
      if (code === 0) {
        const enabled = isObject(data) ? data.channel_enabled : undefined
        this.isChannelEnabled = typeof enabled === 'boolean' ? enabled : undefined
        return true
      }
      if (tries === MAX_TRIES) break
      await delay(TRY_PAUSE_MS, signal)
    }
    return false
  }
}
