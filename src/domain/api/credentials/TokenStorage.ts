import { isObject, type JsonObject } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { recentEmojisKey } from '@/domain/storage/recentEmojisKey'
import { preferences } from '@/platform/preferences'
import { moveToSecrets } from './moveToSecrets'
import { sessionSecrets } from './sessionSecrets'
import type { User } from './User'

const TOKEN = 'auth_token'
const USER_ID = 'user_id'
const USER = 'auth_user_data'
const RENEWED_AT = 'auth_token_renewed_at'
const sessionKeys = [TOKEN, USER_ID, USER, RENEWED_AT]

/** What else a session leaves in the preferences. */
const sessionPreferences = [...sessionKeys, 'moment_notification_last_read']

/** A sign-out, a renewal and a sign-in that overlap must reach the store in their order. */
const changes = new SerialQueue()

/** The session at rest: its token and its user, in the device's secure store. */
export const TokenStorage = {
  getToken: () => changes.run(() => sessionSecrets.get(TOKEN)),
  saveToken: (token: string) => changes.run(() => sessionSecrets.set(TOKEN, token)),
  getUserId: () => changes.run(() => sessionSecrets.get(USER_ID)),
  saveUserId: (id: string) => changes.run(() => sessionSecrets.set(USER_ID, id)),

  async getUserData(): Promise<JsonObject | undefined> {
    const text = await changes.run(() => sessionSecrets.get(USER))
    const data: unknown = text ? JSON.parse(text) : undefined
    return isObject(data) ? data : undefined
  },

  saveUserData: (data: JsonObject) =>
    changes.run(() => sessionSecrets.set(USER, JSON.stringify(data))),

  saveUser: (user: User) =>
    changes.run(async () => {
      await sessionSecrets.set(USER_ID, user.uuid)
      await sessionSecrets.set(USER, JSON.stringify(user.toJson()))
    }),

  /**
   * Takes the user before away first: when the device stops half-way, a token may be left alone, but
   * never beside another account's user.
   */
  saveSession: (token: string, user: User) =>
    changes.run(async () => {
      await sessionSecrets.remove(USER_ID)
      await sessionSecrets.remove(USER)
      await sessionSecrets.set(TOKEN, token)
      await sessionSecrets.set(USER_ID, user.uuid)
      await sessionSecrets.set(USER, JSON.stringify(user.toJson()))
      await noteRenewal()
    }),

  /** Only where the old token still lies: another account may have signed in meanwhile. */
  renewToken: (old: string, token: string) =>
    changes.run(async () => {
      if ((await sessionSecrets.get(TOKEN)) !== old) return
      await sessionSecrets.set(TOKEN, token)
      await noteRenewal()
    }),

  /** When the server gave the token; milliseconds since 1970. */
  renewedAt: () =>
    changes.run(async () => Number(await sessionSecrets.get(RENEWED_AT)) || undefined),

  clear: () => changes.run(clear),

  /** Forgets the session of this token, and no other that has begun meanwhile. */
  forget: (token: string) =>
    changes.run(async () => {
      if ((await sessionSecrets.get(TOKEN)) === token) await clear()
    }),

  /** Older versions kept the session in the preferences, in the clear. */
  migrateFromSharedPreferences: () =>
    changes.run(async () => {
      try {
        await Promise.all(sessionKeys.map(moveToSecrets))
      } catch (error) {
        console.debug('[TokenStorage] Migration error:', error)
      }
    }),
}

const noteRenewal = () => sessionSecrets.set(RENEWED_AT, String(Date.now()))

async function clear(): Promise<void> {
  const recentEmojis = recentEmojisKey((await sessionSecrets.get(USER_ID)) ?? '')
  await Promise.all(sessionKeys.map((key) => sessionSecrets.remove(key)))
  const left = [...sessionPreferences, recentEmojis]
  await Promise.all(left.map((key) => preferences.remove(key)))
}
