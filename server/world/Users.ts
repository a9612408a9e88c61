/*
 * Holds the accounts in memory, with the uuid as the main key. A second map leads from the
 * lower-case username to the uuid, so a lookup by name takes two steps. `add`, `remove` and
 * `rename` keep both maps in step, so a username has to change through `rename`. Lookups by number
 * or phone walk through all users instead.
 */
import { randomUUID } from 'node:crypto'
import { defaultPrivacy, type Privacy } from './Privacy'

export interface User {
  /** Running number; older places of the client know people by it. */
  id: number
  uuid: string
  shortId: string
  username: string
  nickname: string
  password: string
  phone?: string | undefined
  avatar?: string | undefined
  bio?: string | undefined
  emojiAvatar?: string | undefined
  nicknameColor?: string | undefined
  premiumType?: string | undefined
  premiumUntil?: Date | undefined
  createdAt: Date
  lastSeen: Date
  isFrozen: boolean
  /** A sign-in from a device outside `knownDevices` needs a code. */
  hasDeviceLock: boolean
  knownDevices: Set<string>
  privacy: Privacy
  /** Pushes may show what was written. */
  showsPushPreview: boolean
}

export type NewUser = Pick<User, 'username' | 'password'> & Partial<User>

export class Users {
  private readonly byUuid = new Map<string, User>()
  private readonly uuidByName = new Map<string, string>()
  private nextId = 10001

  add(given: NewUser): User {
    const id = this.nextId++
    const now = new Date()
    // The defaults come first, so whatever the caller gives replaces them, even `id` and `uuid`.
    // The short id always has six digits: 10001 * 7919 is 79197919, the remainder by 900000 is
    // 897919, and adding 100000 makes 997919.
    const user: User = {
      id,
      uuid: randomUUID(),
      shortId: String(((id * 7919) % 900000) + 100000),
      nickname: given.username,
      createdAt: now,
      lastSeen: now,
      isFrozen: false,
      hasDeviceLock: false,
      knownDevices: new Set(),
      privacy: defaultPrivacy,
      showsPushPreview: true,
      ...given,
    }
    this.byUuid.set(user.uuid, user)
    this.uuidByName.set(user.username.toLowerCase(), user.uuid)
    return user
  }

  remove(user: User) {
    this.byUuid.delete(user.uuid)
    this.uuidByName.delete(user.username.toLowerCase())
  }

  rename(user: User, username: string) {
    // The old key is worked out from the current name, so it has to go before the name changes.
    this.uuidByName.delete(user.username.toLowerCase())
    user.username = username
    this.uuidByName.set(username.toLowerCase(), user.uuid)
  }

  all(): User[] {
    return [...this.byUuid.values()]
  }

  get(uuid: string): User | undefined {
    return this.byUuid.get(uuid)
  }

  /** By uuid or by number: both go around in links, cards and lists. */
  find(key: string): User | undefined {
    // The number is compared as text, so a key with leading zeros finds nobody.
    return this.byUuid.get(key) ?? this.all().find((user) => String(user.id) === key)
  }

  withUsername(username: string): User | undefined {
    return this.byUuid.get(this.uuidByName.get(username.trim().toLowerCase()) ?? '')
  }

  withPhone(phone: string): User | undefined {
    return this.all().find((user) => user.phone !== undefined && user.phone === phone)
  }
}
