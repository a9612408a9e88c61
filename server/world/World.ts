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
  /** What single browsers are told differently, signed in or not. */
  readonly browserSettings = new Map<string, Partial<AppSettings>>()

  readonly faults = new Faults()
  readonly requests = new RequestLog()

  settingsFor(user: User | undefined, browser: string | undefined): AppSettings {
    return { ...this.settings, ...this.browserSettings.get(browser ?? ''), ...user?.settings }
  }
}
