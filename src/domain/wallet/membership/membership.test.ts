import { expect, test } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { Fields } from '@/core/utils/json'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { keyValueStore } from '@/platform/KeyValueStore'
import { Preferences } from '@/platform/preferences'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { DebitReceipts } from '../DebitReceipts'
import { debitReceiptsProvider, walletProvider } from '../walletProvider'
import { buyMembership } from './buyMembership'
import { membershipBundleFromJson } from './MembershipBundle'
import { membershipPlanFromJson } from './MembershipPlan'

test.each([
  [{ pinned_chats: -1, owned_groups: -1, owned_channels: 0, more: 5 }, [['pinned_chats', -1]]],
  [
    { owned_channels: 3, pinned_chats: 10 },
    [
      ['pinned_chats', 10],
      ['owned_channels', 3],
    ],
  ],
  [{ owned_groups: '7', pinned_chats: 1.5 }, []],
  [undefined, []],
])('the shared limits of %o', (limits, kept) => {
  const bundle = membershipBundleFromJson(new Fields({ shared_limits: limits, can_purchase: 1 }))
  expect([...bundle.sharedLimits]).toEqual(kept)
  expect(bundle).toMatchObject({ canPurchase: false, pinSetupEnabled: true, plans: [] })
})

test.each([
  [{ tier: 'super', name: 'Plain' }, true],
  [{ tier: 'gold', name: 'SVIP' }, false],
  [{ name: 'My svip' }, true],
  [{ badge_label: '超級' }, true],
  [{ name: 'VIP' }, false],
])('the plan %o is a super one: %s', (facts, isSuper) => {
  expect(membershipPlanFromJson(new Fields(facts)).isSuper).toBe(isSuper)
})

/** Ann's membership page, with these answers to what she buys there. */
async function openOffer(answers: object[]) {
  const { http, requests } = fakeHttp(({ url, method }): FakeAnswer => {
    if (url.endsWith('/wallet')) return { body: { code: 0, data: { id: 4, balance: 50 } } }
    return { body: method === 'POST' ? answers.shift() : { code: 1 } }
  })
  const receipts = new DebitReceipts(new Preferences(keyValueStore('preferences')))
  const container = createContainer([
    override(apiClientProvider, new ApiClient(http)),
    override(debitReceiptsProvider, receipts),
  ])
  await container.notifier(walletProvider).loadWallet()
  const facts = { id: 2, price: 19.9, duration_days: 30, offer_revision: 'r7' }
  const plan = membershipPlanFromJson(new Fields(facts))
  const buy = (requestId: string) =>
    buyMembership(container, { plan, pin: '135790', requestId, agreementUrl: 'https://a.example' })
  return { buy, requests }
}

test('a plan is paid once, and the terms that were seen go with it', async () => {
  const { buy, requests } = await openOffer([{ code: 0 }])
  expect(await buy('once')).toMatchObject({ isDone: true })
  const sent = requests
    .filter(({ method }) => method === 'POST')
    .map(({ body }) => JSON.parse(String(body)))
  expect(sent).toEqual([
    {
      plan_id: 2,
      offer_revision: 'r7',
      price: 19.9,
      duration_days: 30,
      request_id: 'once',
      pay_password: '135790',
      accepted_agreement: 'https://a.example',
    },
  ])
})

test.each([404, 409])(
  'whoever is told by %i that the offer has changed can buy at once',
  async (code) => {
    const { buy } = await openOffer([{ code, message: 'New price' }, { code: 0 }])
    expect(await buy('old price')).toEqual({ isDone: false, text: 'New price' })
    expect(await buy('new price')).toMatchObject({ isDone: true })
  },
)
