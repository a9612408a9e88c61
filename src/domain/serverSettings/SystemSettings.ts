import { localized } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'
import { readSettings, type SystemSettingsValues, writeSettings } from './systemSettingsTable'

export const defaultAppDisplayName = 'Brindo'

/** Names that a fresh server gives itself; the app shows its own instead. */
const builtInNames = ['quesh', 'muv', 'muvim']

/** Gives the settings one field for each row of the table. */
const TableFields = class {
  constructor(values: SystemSettingsValues) {
    Object.assign(this, values)
  }
} as new (
  values: SystemSettingsValues,
) => SystemSettingsValues

/** What the server decides for everybody: switches, limits, official accounts. */
export class SystemSettings extends TableFields {
  static readonly defaults = SystemSettings.fromJson({})

  static fromJson(json: JsonObject): SystemSettings {
    return new SystemSettings(readSettings(json))
  }

  toJson(): JsonObject {
    return writeSettings(this)
  }

  get displayName(): string {
    const name = this.systemName.trim()
    const plainName = name.toLowerCase().replace(/\s/g, '')
    return name === '' || builtInNames.includes(plainName) ? defaultAppDisplayName : name
  }

  get portalTitle(): string {
    const builtIn = { zhCN: '网站', zhTW: '網站', en: 'Website' }
    return this.customPortalTitle.trim() || localized(builtIn)
  }

  get portalUrl(): string {
    return this.customPortalUrl.trim()
  }

  get hasCustomPortal(): boolean {
    return this.customPortalEnabled && this.portalUrl !== ''
  }

  /** Empty when the service has no page for invitations. */
  buildInviteLink(inviteCode: string): string {
    const base = this.registerBaseUrl.trim().replace(/\/+$/, '')
    return base && `${base}/invite/${encodeURIComponent(inviteCode)}`
  }
}
