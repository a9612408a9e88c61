import type { SignedInCall } from '../http/Call'
import type { Fields } from '../http/Fields'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { LedgerEntry } from '../world/Wallets'

export const walletRoutes: Routes = {
  'GET /wallet': showWallet,
  'GET /wallet/settings': showSettings,
  'GET /wallet/transactions': listTransactions,
  'GET /wallet/v2/debits/:request': ({ world, user, params }) => ({
    status: world.wallets.isDebited(user.uuid, params.request!) ? 'debited' : 'unknown',
  }),
  'POST /wallet/v2/pay-password': setPin,
  'POST /wallet/verify-password': verifyPin,
}

const isOn = (value: unknown) => value === 1 || value === '1'

const PIN = /^\d{6}$/
const SHANGHAI_MS = 8 * 3_600_000
const income = ['recharge', 'transfer_in', 'red_packet_receive', 'refund', 'admin_recharge']

function showWallet({ world, user }: SignedInCall) {
  world.payments.returnExpired()
  const { id, balance, pin, isLocked } = world.wallets.of(user.uuid)
  return {
    id,
    balance: balance / 100,
    frozen_balance: 0,
    has_pay_password: pin !== undefined,
    is_locked: isLocked,
    created_at: user.createdAt.toISOString(),
  }
}

function showSettings({ settings }: SignedInCall) {
  return {
    writes_enabled: settings.wallet_writes_enabled,
    pin_setup_enabled: settings.wallet_pin_setup_enabled,
    wallet_notice: settings.wallet_notice,
    recharge_notice: '',
    wallet_currency: 'CNY',
  }
}

/** A month is one of the server's calendar. */
function listTransactions({ world, user, query }: SignedInCall) {
  world.payments.returnExpired()
  const month = query.optionalText('month')
  const page = query.integer('page', 1)
  const size = query.integer('page_size', 20)
  const monthOf = ({ createdAt }: LedgerEntry) =>
    new Date(createdAt.getTime() + SHANGHAI_MS).toISOString().slice(0, 7)
  const entries = world.wallets
    .of(user.uuid)
    .ledger.filter((entry) => !month || monthOf(entry) === month)
    .toReversed()
  const sum = (isWanted: (entry: LedgerEntry) => boolean) =>
    entries.filter(isWanted).reduce((total, { amount }) => total + amount, 0) / 100
  return {
    month: month ?? null,
    list: entries.slice((page - 1) * size, page * size).map(entryView),
    total: entries.length,
    income: sum(({ type }) => income.includes(type)),
    expense: sum(({ type }) => !income.includes(type)),
  }
}

const entryView = ({ id, type, amount, remark, createdAt }: LedgerEntry) => ({
  id,
  type,
  amount: amount / 100,
  remark: remark ?? null,
  created_at: createdAt.toISOString(),
})

function setPin({ world, user, body, settings }: SignedInCall) {
  const wallet = world.wallets.of(user.uuid)
  const pin = body.text('password')
  if (!isOn(settings.wallet_pin_setup_enabled)) throw new Refusal(403, '功能已暂停')
  if (!PIN.test(pin)) throw new Refusal(400, '支付密码必须为6位数字')
  if (wallet.pin !== undefined) world.wallets.checkPin(wallet, body.text('old_password'))
  wallet.pin = pin
}

function verifyPin({ world, user, body }: SignedInCall) {
  world.wallets.checkPin(world.wallets.of(user.uuid), body.text('password'))
  return { valid: true }
}

/** Amounts arrive as decimal numbers; more than two decimals are no money. */
export function centsIn(body: Fields, name: string): number {
  const amount = body.values[name]
  const cents = typeof amount === 'number' ? Math.round(amount * 100) : Number.NaN
  if (!Number.isSafeInteger(cents) || cents / 100 !== amount)
    throw new Refusal(400, '请输入有效金额')
  return cents
}

export function refusePausedPayments({ settings }: SignedInCall) {
  if (!isOn(settings.wallet_writes_enabled)) throw new Refusal(403, '交易暂未开放')
}
