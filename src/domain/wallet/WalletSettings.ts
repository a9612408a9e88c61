import type { Fields } from '@/core/utils/json'

/** What the server allows at the moment, and its words for it. */
export interface WalletSettings {
  readonly writesEnabled: boolean
  /** False when the server does not say: then nobody pays. */
  readonly writesKnown: boolean
  readonly pinSetupEnabled: boolean
  /** Why the user cannot pay now, when the server has words for it. */
  readonly pauseTip: string | undefined
  readonly walletNotice: string
  readonly rechargeNotice: string
}

const on: readonly unknown[] = ['1', 1, true]
const off: readonly unknown[] = ['0', 0, false]

export function walletSettingsFromJson(json: Fields): WalletSettings {
  const { writes_enabled: writes, pin_setup_enabled: pinSetup } = json.source
  const writesEnabled = on.includes(writes)
  const writesKnown = writesEnabled || off.includes(writes)
  const pinSetupEnabled = pinSetup === undefined ? writesEnabled : on.includes(pinSetup)
  const tip = writesKnown && tipName(writesEnabled, pinSetupEnabled)
  return {
    writesEnabled,
    writesKnown,
    pinSetupEnabled,
    pauseTip: (tip && textOf(json.source[tip])) || undefined,
    walletNotice: json.text('wallet_notice', ''),
    rechargeNotice: json.text('recharge_notice', ''),
  }
}

function tipName(writesEnabled: boolean, pinSetupEnabled: boolean): string | undefined {
  if (!writesEnabled) return pinSetupEnabled ? 'wallet_writes_paused_tip' : 'wallet_read_only_tip'
  return pinSetupEnabled ? undefined : 'wallet_pin_paused_tip'
}

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')
