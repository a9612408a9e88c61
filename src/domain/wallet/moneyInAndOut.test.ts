import { expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Fields } from '@/core/utils/json'
import { ApiClient } from '@/domain/api/ApiClient'
import { keyValueStore } from '@/platform/KeyValueStore'
import { Preferences } from '@/platform/preferences'
import { fakeHttp } from '@/testing/fakeHttp'
import { methodName, rechargeMethodName } from './methodName'
import { OnlineOrderNotifier } from './OnlineOrderNotifier'
import { onlineOrderFromJson, onlinePaymentFromJson } from './OnlinePayment'
import { cleanPayoutValue, parsePayoutFields } from './PayoutField'
import { RechargeOrdersNotifier } from './RechargeOrdersNotifier'
import { WalletService } from './WalletService'
import { withdrawMethodFromJson } from './WithdrawMethod'

const field = (facts: object) => parsePayoutFields(JSON.stringify([facts]))[0]!

test.each([
  [{ type: 'phone' }, '+86 139-0000-00001', '86139000000'],
  [{ type: 'idCard' }, '11010x A', '11010x'],
  [{ type: 'bankcard' }, 'as typed', 'as typed'],
  [{ type: 'text', maxLength: 3 }, 'ab𠮷d', 'ab𠮷'],
  [{ type: 'text', maxLength: -1 }, 'abcd', 'abcd'],
])('a field %o takes of "%s": "%s"', (facts, typed, kept) => {
  expect(cleanPayoutValue(field(facts), typed)).toBe(kept)
})

test('a way to be paid out that does not say where to is not offered', () => {
  const offered = ['[]', 'no json', '{"key":"name"}'].map(
    (fields) => withdrawMethodFromJson(new Fields({ fields })).isOffered,
  )
  expect(offered).toEqual([true, false, false])
})

test('where the money goes is told in the order of the fields', async () => {
  const { http, requests } = fakeHttp(() => ({ body: { code: 0 } }))
  const form = new Map([
    ['name', 'Ann "A"'],
    ['1', 'first'],
  ])
  const payment = { amount: 1050, payee: 'Card', requestId: 'a', pin: '135790' }
  const order = { methodId: 1, form, ...payment }
  await new WalletService(new ApiClient(http)).createWithdrawRequest(order)
  expect(JSON.parse(String(requests[0]!.body))).toMatchObject({
    amount: 10.5,
    form_data: '{"name":"Ann \\"A\\"","1":"first"}',
  })
})

test.each([
  ['支付宝提现', '', 'Alipay'],
  ['提现', 'bank_card', 'Bank Card'],
  ['PayPal', 'paypal', 'PayPal'],
  ['充值', 'manual', 'Payment Method'],
])('in English "%s" (%s) is called %s', (name, kind, shown) => {
  setCurrentLanguage(AppLanguage.en)
  expect(methodName(name, kind)).toBe(shown)
  setCurrentLanguage(AppLanguage.zhCN)
  expect(methodName(name, kind)).toBe(name)
})

test.each([
  ['银行转账', 'bank', 'Bank Transfer'],
  ['Gift card', 'manual', 'Gift card'],
  // Whoever pays on another network than the account's loses the money.
  ['USDT-TRC20', 'qrcode', 'USDT-TRC20'],
  ['扫码', 'qrcode', 'QR Code Payment'],
])('in English a top-up by "%s" (%s) is called %s', (name, type, shown) => {
  setCurrentLanguage(AppLanguage.en)
  expect(rechargeMethodName({ name, type })).toBe(shown)
  setCurrentLanguage(AppLanguage.zhCN)
})

test('a payment goes on with the first way that the server names', () => {
  const payment = onlinePaymentFromJson(
    new Fields({
      wechat_h5_url: '',
      alipay_pay_url: 'https://a',
      wechat_app: {},
      alipay_qr_code: 'q',
    }),
  )
  expect(payment).toMatchObject({ page: 'https://a', code: 'q', wechatApp: '', orderNumber: '' })
})

test('a top-up that was put away stays away, and what is no list changes nothing', async () => {
  const store = new Preferences(keyValueStore('preferences'))
  let data: unknown = [{ id: 1 }, { id: 2, status: 'approved' }, 'none']
  const { http } = fakeHttp(() => ({ body: { code: 0, data }, after: 20 }))
  const orders = new RechargeOrdersNotifier(new WalletService(new ApiClient(http)), store)
  await orders.load()
  const loading = orders.load()
  await orders.hide(orders.state[0]!)
  await loading
  expect(orders.state).toMatchObject([{ id: '2', status: 'approved' }])
  data = {}
  await orders.load()
  expect(orders.state).toHaveLength(1)
})

test('an order is asked for until it is paid, and stays paid', async () => {
  vi.useFakeTimers()
  const answers = ['processing', 'failed', undefined, 'paid', 'processing']
  let asked = 0
  const getOnlinePayOrder = async () => {
    const status = answers[asked++]
    const data = status && onlineOrderFromJson(new Fields({ status }))
    return { code: data ? 0 : 500, message: '', data: data || undefined }
  }
  const paid = vi.fn()
  const order = new OnlineOrderNotifier({ getOnlinePayOrder }, 'R1', paid)
  await vi.advanceTimersByTimeAsync(0)
  expect(order.state).toMatchObject({ order: { status: 'processing' }, isLoading: false })
  await vi.advanceTimersByTimeAsync(6_000)
  expect(order.state).toMatchObject({ order: { status: 'failed' }, error: '订单查询失败' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect([asked, order.state.order?.status]).toEqual([4, 'paid'])
  await order.load()
  expect(order.state).toMatchObject({ order: { status: 'paid' }, isLoading: false })
  expect(paid).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
