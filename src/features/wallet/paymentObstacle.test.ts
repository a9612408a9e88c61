import { expect, test } from 'vitest'
import { paymentObstacle } from './paymentObstacle'

test.each([
  [500, undefined],
  [501, '余额不足'],
  // A membership may be free.
  [0, undefined],
])('a wallet with 500 cents that shall pay %i: %s', (amount, obstacle) => {
  const wallet = { id: 1, balance: 500, hasPayPassword: true, isLocked: false }
  expect(paymentObstacle(wallet, amount)).toBe(obstacle)
})
