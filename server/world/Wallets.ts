import { Refusal } from '../http/Refusal'

export interface LedgerEntry {
  readonly id: number
  readonly type: string
  /** Cents, without a sign: the type tells the direction. */
  readonly amount: number
  readonly remark?: string | undefined
  readonly createdAt: Date
}

export interface Wallet {
  readonly id: number
  readonly ownerId: string
  /** Cents. */
  balance: number
  pin: string | undefined
  wrongPins: number
  isLocked: boolean
  readonly ledger: LedgerEntry[]
  readonly rechargeOrders: RechargeOrder[]
}

/** A top-up that somebody has to approve. */
export interface RechargeOrder {
  readonly id: number
  readonly methodName: string
  readonly amount: number
  readonly remark: string
  readonly createdAt: Date
  status: 'pending' | 'approved' | 'rejected'
}

/** A top-up at somebody else's cashier. */
interface OnlineOrder {
  readonly ownerId: string
  readonly channel: string
  readonly amount: number
  readonly createdAt: Date
  paidAt: Date | undefined
}

interface Entry {
  readonly type: string
  readonly remark?: string | undefined
}

interface Debit extends Entry {
  readonly requestId: string
  readonly pin: string
  readonly amount: number
}

const MOST_WRONG_PINS = 5
const HIGHEST_AMOUNT = 5_000_000
export const START_BALANCE = 100_000

/** Everybody's money. It leaves a wallet only by `debit`, and only once for each request. */
export class Wallets {
  private readonly byOwner = new Map<string, Wallet>()
  /** What came of each payment, by its owner and request. */
  private readonly debits = new Map<string, unknown>()
  readonly onlineOrders = new Map<string, OnlineOrder>()
  /** There is no other cashier in development: whoever asks for an order a second time finds it paid. */
  paysOrdersItself = true
  private lastId = 0

  nextId(): number {
    this.lastId += 1
    return this.lastId
  }

  of(ownerId: string): Wallet {
    const known = this.byOwner.get(ownerId)
    if (known) return known
    const wallet: Wallet = {
      id: this.nextId(),
      ownerId,
      balance: START_BALANCE,
      pin: undefined,
      wrongPins: 0,
      isLocked: false,
      ledger: [],
      rechargeOrders: [],
    }
    this.byOwner.set(ownerId, wallet)
    return wallet
  }

  get total(): number {
    return [...this.byOwner.values()].reduce((sum, { balance }) => sum + balance, 0)
  }

  credit(ownerId: string, amount: number, entry: Entry) {
    const wallet = this.of(ownerId)
    wallet.balance += amount
    this.write(wallet, amount, entry)
  }

  /** Somebody has looked at the money outside, and decides. */
  decide(ownerId: string, order: RechargeOrder, status: 'approved' | 'rejected') {
    if (order.status !== 'pending') return
    order.status = status
    if (status === 'approved') this.credit(ownerId, order.amount, { type: 'recharge' })
  }

  /** The other cashier has the money. It may say so more than once. */
  payOnlineOrder(number: string) {
    const order = this.onlineOrders.get(number)
    if (!order || order.paidAt) return
    order.paidAt = new Date()
    this.credit(order.ownerId, order.amount, { type: 'recharge' })
  }

  /** The same request again gets the same answer, and no more money is taken. */
  debit<T>(ownerId: string, debit: Debit, make: () => T): T {
    const key = `${ownerId} ${debit.requestId}`
    if (this.debits.has(key)) return this.debits.get(key) as T
    const wallet = this.of(ownerId)
    this.checkPin(wallet, debit.pin)
    if (!(debit.amount > 0) || debit.amount > HIGHEST_AMOUNT)
      throw new Refusal(400, '请输入有效金额')
    if (debit.amount > wallet.balance) throw new Refusal(400, '余额不足')
    wallet.balance -= debit.amount
    this.write(wallet, debit.amount, debit)
    const made = make()
    this.debits.set(key, made)
    return made
  }

  isDebited(ownerId: string, requestId: string): boolean {
    return this.debits.has(`${ownerId} ${requestId}`)
  }

  checkPin(wallet: Wallet, pin: string) {
    if (wallet.isLocked) throw new Refusal(403, '钱包已锁定')
    if (wallet.pin === undefined) throw new Refusal(400, '未设置支付密码')
    if (wallet.pin === pin) {
      wallet.wrongPins = 0
      return
    }
    wallet.wrongPins += 1
    wallet.isLocked = wallet.wrongPins >= MOST_WRONG_PINS
    throw new Refusal(403, wallet.isLocked ? '钱包已锁定' : '支付密码错误')
  }

  private write(wallet: Wallet, amount: number, { type, remark }: Entry) {
    wallet.ledger.push({ id: this.nextId(), type, amount, remark, createdAt: new Date() })
  }
}
