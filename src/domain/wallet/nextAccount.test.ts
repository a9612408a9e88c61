import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { type Provider, provider, stateProvider } from '@/core/container/provider'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { ledgerMonthOf, monthText } from './ledgerMonth'
import { membershipProvider } from './membership/membershipProvider'
import { redPacketStatusProvider, transferStatusProvider } from './paymentStatusProviders'
import {
  ledgerProvider,
  onlineOrderProvider,
  rechargeOrdersProvider,
  walletProvider,
} from './walletProvider'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

const amount = 12.34
const entry = { id: 1, type: 'refund', amount }

/** What Ann's money looks like, wherever it is told of. */
const answers: Record<string, unknown> = {
  '/wallet': { id: 3, balance: amount },
  '/wallet/transactions': { month: monthText(ledgerMonthOf(new Date())), list: [entry], total: 1 },
  '/wallet/recharge-orders': [{ id: 1, amount }],
  '/wallet/online-pay/order/R1': { status: 'processing', amount },
  '/wallet/red-packet/p': { id: 'p', is_claimed: true, claimed_amount: amount },
  '/wallet/transfer/t': { id: 't', amount, status: 'accepted' },
  '/wallet/membership': { plans: [{ price: amount }] },
}

const pages: readonly Provider<unknown>[] = [
  walletProvider,
  ledgerProvider,
  rechargeOrdersProvider,
  onlineOrderProvider('R1'),
  redPacketStatusProvider('p'),
  transferStatusProvider('t'),
  membershipProvider,
]

test('the next account on this device sees nothing of the money of the one before', async () => {
  const account = stateProvider(() => 'ann')
  const { http } = fakeHttp(({ url }): FakeAnswer => {
    const data = answers[new URL(url, 'http://server').pathname.replace('/api/v1', '')]
    // Whatever Ben sees is not from the server.
    if (container.read(account) === 'ben') return { body: { code: 500 } }
    return { body: { code: 0, data }, after: 1_000 }
  })
  const api = new ApiClient(http)
  const container = createContainer([
    override(apiClientProvider, api),
    { provider: accountProvider, build: provider((ref) => ref.watch(account)).build },
  ])
  const load = () => {
    void container.notifier(walletProvider).loadWallet()
    void container.notifier(ledgerProvider).load()
    void container.notifier(rechargeOrdersProvider).load()
  }
  const whereMoneyShows = () =>
    pages.filter((page) => JSON.stringify(container.read(page))?.includes('1234'))

  for (const page of pages) container.listen(page, () => {})
  load()
  await vi.advanceTimersByTimeAsync(5_000)
  expect(whereMoneyShows()).toEqual(pages)

  load()
  await vi.advanceTimersByTimeAsync(500)
  api.setToken('ben')
  container.notifier(account).set('ben')
  expect(whereMoneyShows()).toEqual([])
  load()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(whereMoneyShows()).toEqual([])
  container.dispose()
})
