import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { centsIn, refusePausedPayments } from './wallet'

export const moneyRoutes: Routes = {
  'GET /wallet/recharge-methods': () => rechargeMethods,
  'GET /wallet/recharge-orders': ({ world, user }) =>
    world.wallets.of(user.uuid).rechargeOrders.toReversed(),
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
  const method = rechargeMethods.find(({ id }) => id === body.integer('method_id'))
  if (!method) throw new Refusal(404, '充值方式不存在')
  const amount = centsIn(body, 'amount') / 100
  if (amount < method.min_amount || amount > method.max_amount) throw new Refusal(400, '金额无效')
  const order = {
    id: world.wallets.nextId(),
    status: 'pending',
    method_name: method.name,
    amount,
    created_at: new Date().toISOString(),
    remark: body.optionalText('remark') ?? '',
  }
  world.wallets.of(user.uuid).rechargeOrders.push(order)
  return order
}

function createOnlinePayment({ world, user, body }: SignedInCall) {
  const channel = body.text('channel')
  const amount = centsIn(body, 'amount')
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

/** Whoever asks a second time finds it paid. */
function showOnlineOrder({ world, user, params }: SignedInCall) {
  const order = world.wallets.onlineOrders.get(params.order!)
  if (order?.ownerId !== user.uuid) throw new Refusal(404, '订单不存在')
  const view = {
    status: order.paidAt ? 'paid' : 'processing',
    channel: order.channel,
    amount: order.amount / 100,
    created_at: order.createdAt.toISOString(),
    paid_at: order.paidAt?.toISOString() ?? null,
  }
  if (!order.paidAt) {
    order.paidAt = new Date()
    world.wallets.credit(user.uuid, order.amount, { type: 'recharge' })
  }
  return view
}

function withdraw(call: SignedInCall) {
  const { world, user, body } = call
  refusePausedPayments(call)
  const form: unknown = JSON.parse(body.text('form_data'))
  if (typeof form !== 'object' || form === null) throw new Refusal(400, '参数错误')
  const debit = {
    type: 'withdraw',
    requestId: body.text('request_id'),
    pin: body.text('pay_password'),
    amount: centsIn(body, 'amount'),
  }
  return world.wallets.debit(user.uuid, debit, () => ({ id: world.wallets.nextId() }))
}
