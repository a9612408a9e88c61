import { type AppSettings, defaultAppSettings } from './AppSettings'
import { Chats } from './Chats'
import { Contacts } from './Contacts'
import { Faults } from './Faults'
import { RequestLog } from './RequestLog'
import { Sessions } from './Sessions'
import { Sockets } from './Sockets'
import { type User, Users } from './Users'

/** Everything that the stand-in server knows. */
export class World {
  readonly users = new Users()
  readonly sessions = new Sessions()
  readonly sockets = new Sockets()
  readonly chats = new Chats()
  readonly contacts = new Contacts()
  readonly settings: AppSettings = { ...defaultAppSettings }
  /** Settings that differ, by a user's uuid, by a browser's mark, or for `everyone`. */
  readonly settingOverrides = new Map<string, Partial<AppSettings>>()

  readonly faults = new Faults()
  readonly requests = new RequestLog()

  settingsFor(user: User | undefined, browser: string | undefined): AppSettings {
    const scopes = ['everyone', browser, user?.uuid]
    const overrides = scopes.map((scope) => this.settingOverrides.get(scope ?? ''))
    return Object.assign({}, this.settings, ...overrides)
  }

  overrideSettings(scope: string, settings: Partial<AppSettings>) {
    this.settingOverrides.set(scope, { ...this.settingOverrides.get(scope), ...settings })
  }
}
