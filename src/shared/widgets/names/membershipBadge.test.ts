import { expect, test } from 'vitest'
import { membershipBadge } from './membershipBadge'

test.each([
  ['Yearly', 'VIP'],
  ['quarterly', 'VIP'],
  ['SVIP_month', 'SVIP'],
  ['超级会员', 'SVIP'],
  [' Free ', undefined],
  ['0', undefined],
  [undefined, undefined],
])('"%s" shows %s', (premiumType, label) => {
  expect(membershipBadge(premiumType)?.label).toBe(label)
})
