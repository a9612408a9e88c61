import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from './money'

export type PayChannel = 'wechat' | 'alipay'

/** Which cashiers of others can be used for a top-up. */
export interface OnlinePayOptions {
  readonly channels: readonly PayChannel[]
  readonly requiresPhone: boolean
}

export function onlinePayOptionsFromJson(json: Fields): OnlinePayOptions {
  const isOn = json.isTrue('enabled')
  const channels = (['wechat', 'alipay'] as const).filter(
    (channel) => isOn && json.isTrue(`${channel}_enabled`),
  )
  return { channels, requiresPhone: json.isTrue('require_phone_bind') }
}

/** How a payment that the server has prepared goes on. */
export interface OnlinePayment {
  /** A page of the cashier. */
  readonly page: string
  /** For another device's camera. */
  readonly code: string
  /** For the payment apps' own libraries. */
  readonly alipayOrder: string
  readonly wechatApp: string
  readonly orderNumber: string
}

export function onlinePaymentFromJson(json: Fields): OnlinePayment {
  const first = (...keys: string[]) => keys.map((key) => json.text(key)).find(Boolean) ?? ''
  const app = json.object('wechat_app')?.source
  return {
    page: first('wechat_h5_url', 'alipay_pay_url'),
    code: first('wechat_code_url', 'alipay_qr_code'),
    alipayOrder: first('alipay_order_string'),
    wechatApp: app && Object.keys(app).length > 0 ? JSON.stringify(app, null, 2) : '',
    orderNumber: first('out_trade_no'),
  }
}

export type OnlineOrderStatus = 'paid' | 'failed' | 'closed' | 'processing'

/** What the server knows of such a payment. */
export interface OnlineOrder {
  readonly status: OnlineOrderStatus
  readonly channel: string
  readonly amount: Cents | undefined
  readonly createdAt: string
  readonly paidAt: string
}

export function onlineOrderFromJson(json: Fields): OnlineOrder {
  const status = json.anyText('status')
  return {
    status: status === 'paid' || status === 'failed' || status === 'closed' ? status : 'processing',
    channel: json.anyText('channel', ''),
    amount: typeof json.source.amount === 'number' ? centsFrom(json, 'amount') : undefined,
    createdAt: json.anyText('created_at', ''),
    paidAt: json.anyText('paid_at', ''),
  }
}
