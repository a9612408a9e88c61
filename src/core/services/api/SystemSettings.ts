import type { Fields } from '../../utils/json'

/** What the server switches on and off for everybody. */
export class SystemSettings {
  readonly allowRegister: boolean
  readonly showWallet: boolean
  readonly showDiscover: boolean
  readonly showMomentTab: boolean
  readonly showMembership: boolean
  readonly requirePhoneBind: boolean

  constructor(json: Fields) {
    this.allowRegister = json.source.allow_register !== false
    this.showWallet = json.source.show_wallet !== false
    this.showDiscover = json.source.show_discover !== false
    this.showMomentTab = json.source.show_moment_tab !== false
    this.showMembership = json.source.show_membership !== false
    this.requirePhoneBind = json.isTrue('require_phone_bind')
  }
}
