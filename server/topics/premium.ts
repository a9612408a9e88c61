/*
 * Sells membership plans and shows the caller's current one. A purchase stores the plan's slug in
 * user.premiumType and membershipOf looks the plan up by it, so a renamed slug would leave its
 * holders with no membership shown. The checks on plan, price and agreement come before the debit,
 * and the membership itself changes in the callback given to debit.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { refusePausedPayments } from './wallet'

export const premiumRoutes: Routes = {
  'GET /wallet/membership': membershipOf,
  'POST /wallet/v2/membership/purchase': purchase,
}

const DAY_MS = 24 * 60 * 60 * 1000
const agreementUrl = 'https://brindo.example/membership'

const plans = [
  {
    id: 1,
    slug: 'quarterly',
    tier: 'standard',
    offer_revision: '1',
    name: 'VIP 1',
    duration_days: 90,
    group_max_members: 500,
    group_creation_limit: 20,
    price: 30,
    description: '',
    features: ['会员表情', '昵称颜色'],
  },
  {
    id: 2,
    slug: 'yearly',
    tier: 'super',
    offer_revision: '1',
    name: 'VIP 2',
    duration_days: 365,
    group_max_members: 2000,
    group_creation_limit: 100,
    price: 98,
    description: '',
    features: ['会员表情', '昵称颜色', '专属头像框'],
  },
]

function membershipOf({ user }: SignedInCall) {
  const plan = plans.find(({ slug }) => slug === user.premiumType)
  // Without premiumUntil the end shown is 30 days from this request.
  const expiresAt = user.premiumUntil ?? new Date(Date.now() + 30 * DAY_MS)
  const membership = plan && {
    active: true,
    plan_id: plan.id,
    plan_name: plan.name,
    expire_at: expiresAt.toISOString(),
    features: plan.features,
  }
  return {
    membership: membership ?? null,
    plans,
    agreement_url: agreementUrl,
    can_purchase: true,
    purchase_tip: '',
    pin_setup_enabled: true,
    shared_limits: { pinned_chats: -1, owned_channels: 10 },
  }
}

/** A plan that runs is made longer; another one has to wait for its end. */
function purchase(call: SignedInCall) {
  const { world, user, body } = call
  refusePausedPayments(call)
  const plan = plans.find(({ id }) => id === body.integer('plan_id'))
  if (!plan) throw new Refusal(404, '套餐不存在')
  // The price is compared strictly, so for the first plan the number 30 passes and the text '30'
  // does not. The revision is a literal here and must change together with the one in plans.
  if (body.values.price !== plan.price || body.optionalText('offer_revision') !== '1') {
    throw new Refusal(409, '套餐已更新，请刷新后重试')
  }
  if (body.text('accepted_agreement') !== agreementUrl) throw new Refusal(400, '参数错误')
  if (user.premiumType && user.premiumType !== plan.slug) throw new Refusal(403, '已开通其他套餐')
  const debit = {
    type: 'membership_purchase',
    requestId: body.text('request_id'),
    pin: body.text('pay_password'),
    amount: plan.price * 100,
    remark: plan.name,
  }
  // The user is changed inside the callback, so nothing is granted unless debit gets to run it.
  world.wallets.debit(user.uuid, debit, () => {
    // Begins at the later of now and the current end: with 10 days left, 90 more end 100 days from
    // now, and after a lapse they count from now.
    const begin = Math.max(Date.now(), user.premiumUntil?.getTime() ?? 0)
    user.premiumType = plan.slug
    user.premiumUntil = new Date(begin + plan.duration_days * DAY_MS)
    return true
  })
}
