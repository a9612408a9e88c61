/*
 * Handles money going into and out of a wallet: recharge orders noted as pending, online payments,
 * and withdrawals that debit the wallet. Amounts are read through centsIn and kept in hundredths,
 * while the method limits and the order views use whole units, so each crossing multiplies or
 * divides by 100. Recharge orders and withdrawals share chosenMethod and amountWithin, which
 * refuse an unknown method or an amount out of range before an order is stored or a debit is asked
 * for.
 */
import type { SignedInCall } from '../http/Call'
import type { Fields } from '../http/Fields'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { RechargeOrder } from '../world/Wallets'
import { centsIn, refusePausedPayments } from './wallet'

/**
 * The method lists are consts defined further down, so the routes reach them through arrow
 * functions; naming them directly would throw while the module loads.
 */
export const moneyRoutes: Routes = {
  'GET /wallet/recharge-methods': () => rechargeMethods,
  'GET /wallet/recharge-orders': ({ world, user }) =>
    world.wallets.of(user.uuid).rechargeOrders.toReversed().map(rechargeOrderView),
  'POST /wallet/v2/recharge-order': orderRecharge,
  'GET /wallet/online-pay/options': () => ({
    enabled: true,
    wechat_enabled: true,
    alipay_enabled: true,
    require_phone_bind: false,
  }),
  'POST /wallet/v2/online-pay/create': createOnlinePayment,
  'GET /wallet/online-pay/order/:order': showOnlineOrder,
  'GET /wallet/withdraw/methods': () => withdrawMethods,
  'POST /wallet/v2/withdraw': withdraw,
}

const rechargeMethods = [
  {
    id: 1,
    name: '银行转账',
    type: 'bank',
    account_info: JSON.stringify({
      bank: 'Bank of the Hills',
      account: '6222 0000 1111 2222',
      name: 'Brindo',
    }),
    min_amount: 10,
    max_amount: 5000,
    remark: '1 小时内到账',
  },
]

/**
 * Goes out as JSON text inside withdrawMethods. The card number pattern takes 12 to 19 digits and
 * nothing else.
 */
const payoutFields = [
  { key: 'name', label: '收款人', hint: '请输入姓名', type: 'text', required: true },
  { key: 'card_no', label: '银行卡号', hint: '', type: 'bankCard', regex: '^\\d{12,19}$' },
  { key: 'bank', label: '开户银行', type: 'select', options: ['工商银行', '建设银行'] },
]

const withdrawMethods = [
  {
    id: 1,
    name: '银行卡',
    icon: 'bank',
    fields: JSON.stringify(payoutFields),
    min_amount: 10,
    max_amount: 5000,
    fee: 1,
    status: 1,
  },
]

function orderRecharge({ world, user, body }: SignedInCall) {
  const method = chosenMethod(rechargeMethods, body, '充值方式不存在')
  const order: RechargeOrder = {
    id: world.wallets.nextId(),
    methodName: method.name,
    amount: amountWithin(method, body),
    remark: body.optionalText('remark') ?? '',
    createdAt: new Date(),
    status: 'pending',
  }
  world.wallets.of(user.uuid).rechargeOrders.push(order)
  return rechargeOrderView(order)
}

interface Method {
  readonly id: number
  readonly min_amount: number
  readonly max_amount: number
}

/**
 * The type parameter keeps the caller's own method type, so orderRecharge can read name from the
 * result though Method lacks it.
 */
function chosenMethod<M extends Method>(methods: readonly M[], body: Fields, missing: string): M {
  const method = methods.find(({ id }) => id === body.integer('method_id'))
  if (!method) throw new Refusal(404, missing)
  return method
}

function amountWithin({ min_amount, max_amount }: Method, body: Fields): number {
  const amount = centsIn(body, 'amount')
  // Both limits are included: with 10 and 5000, amounts from 1000 to 500000 cents pass and 999 is
  // refused.
  if (amount < min_amount * 100 || amount > max_amount * 100)
    throw new Refusal(400, '请输入有效金额')
  return amount
}

const rechargeOrderView = ({ id, status, methodName, ...order }: RechargeOrder) => ({
  id,
  status,
  method_name: methodName,
  amount: order.amount / 100,
  created_at: order.createdAt.toISOString(),
  remark: order.remark,
})

function createOnlinePayment({ world, user, body }: SignedInCall) {
  const channel = body.text('channel')
  const amount = centsIn(body, 'amount')
  if (amount <= 0) throw new Refusal(400, '请输入有效金额')
  // This one string is the key of the order, the end of the code address and the out_trade_no, and
  // showOnlineOrder looks the order up by it.
  const number = `R${world.wallets.nextId()}`
  world.wallets.onlineOrders.set(number, {
    ownerId: user.uuid,
    channel,
    amount,
    createdAt: new Date(),
    paidAt: undefined,
  })
  return { wechat_code_url: `https://pay.example/${number}`, out_trade_no: number }
}

function showOnlineOrder({ world, user, params }: SignedInCall) {
  const order = world.wallets.onlineOrders.get(params.order!)
  // A missing order has no ownerId, so it gets the same 404 as somebody else's order.
  if (order?.ownerId !== user.uuid) throw new Refusal(404, '订单不存在')
  const view = {
    status: order.paidAt ? 'paid' : 'processing',
    channel: order.channel,
    amount: order.amount / 100,
    created_at: order.createdAt.toISOString(),
    paid_at: order.paidAt?.toISOString() ?? null,
  }
  // Comes after the view is built, so this answer still shows the state before the payment; the
  // next request is the first that can show it.
  if (world.wallets.paysOrdersItself) world.wallets.payOnlineOrder(params.order!)
  return view
}

function withdraw(call: SignedInCall) {
  const { world, user, body } = call
  refusePausedPayments(call)
  const form: unknown = JSON.parse(body.text('form_data'))
  if (typeof form !== 'object' || form === null) throw new Refusal(400, '参数错误')
  const method = chosenMethod(withdrawMethods, body, '提现方式不存在')
  const debit = {
    type: 'withdraw',
    requestId: body.text('request_id'),
    pin: body.text('pay_password'),
    amount: amountWithin(method, body),
  }
  // The id is drawn inside the callback, so none is used up unless debit calls it.
  return world.wallets.debit(user.uuid, debit, () => ({ id: world.wallets.nextId() }))
}
