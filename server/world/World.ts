import { type AppSettings, defaultAppSettings } from './AppSettings'
import { Bulletins } from './Bulletins'
import { Calls } from './Calls'
import { peerOf } from './Chat'
import { Chats } from './Chats'
import { Contacts } from './Contacts'
import type { DesktopLogin } from './DesktopLogin'
import type { DeviceKey } from './DeviceKey'
import type { EmojiCollection } from './EmojiCollection'
import { Faults } from './Faults'
import { Inboxes } from './Inboxes'
import { Meetings } from './Meetings'
import { Moments } from './Moments'
import { Payments } from './Payments'
import { RequestLog } from './RequestLog'
import { Rooms } from './Rooms'
import { type Device, Sessions } from './Sessions'
import { Sockets } from './Sockets'
import { Uploads } from './Uploads'
import { type User, Users } from './Users'
import { VerificationCodes } from './VerificationCodes'
import { Wallets } from './Wallets'

/** Everything that the stand-in server knows. */
export class World {
  readonly users = new Users()
  readonly sessions = new Sessions()
  readonly sockets = new Sockets()
  readonly codes = new VerificationCodes()
  readonly deviceLockTickets = new Map<string, { userId: string; device: Device }>()
  readonly desktopLogins = new Map<string, DesktopLogin>()
  /** Public keys for encryption, one for each device of each user. */
  readonly deviceKeys = new Map<string, DeviceKey>()

  readonly chats = new Chats()
  readonly contacts = new Contacts()
  readonly calls = new Calls()
  readonly meetings = new Meetings()
  readonly rooms = new Rooms()
  readonly uploads = new Uploads()
  readonly inboxes = new Inboxes()
  /** Recordings sent in to be turned into text, with their owners. */
  readonly voiceDrafts = new Map<string, string>()
  /** By the uuids of their owners. */
  readonly emojiCollections = new Map<string, EmojiCollection>()
  readonly bulletins = new Bulletins()
  readonly moments = new Moments()
  readonly wallets = new Wallets()
  readonly payments = new Payments(this.wallets)
  /** Who has reported what. */
  readonly reports = new Set<string>()

  readonly settings: AppSettings = { ...defaultAppSettings }
  /** Settings that differ, by a user's uuid, by a browser's mark, or for `everyone`. */
  readonly settingOverrides = new Map<string, Partial<AppSettings>>()
  readonly faults = new Faults()
  readonly requests = new RequestLog()

  private lastNumber = 0

  nextNumber(): number {
    this.lastNumber += 1
    return this.lastNumber
  }

  settingsFor(user: User | undefined, browser: string | undefined): AppSettings {
    const scopes = ['everyone', browser, user?.uuid]
    const overrides = scopes.map((scope) => this.settingOverrides.get(scope ?? ''))
    return Object.assign({}, this.settings, ...overrides)
  }

  overrideSettings(scope: string, settings: Partial<AppSettings>) {
    this.settingOverrides.set(scope, { ...this.settingOverrides.get(scope), ...settings })
  }

  /** Signs devices of the user out and tells them so. */
  endSessions(userId: string, isMeant: (device: Device) => boolean = () => true) {
    const devices = this.sessions.ofUser(userId).map((session) => session.device)
    const ids = devices.filter(isMeant).map((device) => device.id)
    this.sessions.end((session) => session.userId === userId && ids.includes(session.device.id))
    this.sockets.send([userId], { type: 'force_logout', device_ids: ids })
    this.sockets.send([userId], { type: 'device_sessions_changed' })
    for (const connection of this.sockets.of(userId)) {
      if (ids.includes(connection.deviceId)) connection.close()
    }
  }

  /** Contacts of the user, and everybody in a private chat with the user. */
  peopleAround(userId: string): Set<string> {
    const peers = this.chats.ofUser(userId).map((chat) => peerOf(chat, userId) ?? '')
    const people = new Set([...peers, ...this.contacts.of(userId)])
    people.delete(userId)
    return people
  }
}
