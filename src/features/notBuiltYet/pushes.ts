import { provider } from '@/core/container/provider'
import type { JsonObject } from '@/core/utils/json'
import type { HotUpdatePatch } from '@/domain/updates/HotUpdatePatch'

// What the root view needs of pushes and updates. None arrive yet.

export class PushNotificationService {
  onReceived: ((payload: JsonObject) => Promise<void>) | undefined
  /** Answers whether the action was processed. */
  onNativeCallAction: ((payload: JsonObject) => Promise<boolean>) | undefined

  private tapListener: ((payload: JsonObject) => Promise<void>) | undefined
  private waitingTap: JsonObject | undefined

  /** The tap that started the client comes before anybody listens: it waits here. */
  set onTapped(listener: (payload: JsonObject) => Promise<void>) {
    this.tapListener = listener
    const tap = this.waitingTap
    this.waitingTap = undefined
    if (tap) void listener(tap)
  }

  async tapped(payload: JsonObject): Promise<void> {
    if (this.tapListener) await this.tapListener(payload)
    else this.waitingTap = payload
  }

  /** Makes this device known to the server, for the signed-in user. */
  async register(): Promise<void> {}

  async ensureTokenSynced(): Promise<void> {}
}

export const pushNotificationServiceProvider = provider(() => new PushNotificationService())

/** Asks the user and installs the update. */
export async function presentAndroidUpdate(_update: HotUpdatePatch): Promise<void> {}
