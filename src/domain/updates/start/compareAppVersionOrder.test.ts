import { expect, test } from 'vitest'
import { compareAppVersionOrder } from './compareAppVersionOrder'

test.each([
  ['1.2', '1.2.0', 0],
  ['1.10.0', '1.9.9', 1],
  ['2.0.0+5', '1.0.0+7', -1],
  ['2.0.0', '1.0.0+7', 1],
  ['1.0.0+7', '1.0.0', 1],
  ['', '0', 0],
  ['release 1.2.3-beta4', '1.2.3.4', 0],
])('version %s against %s', (left, right, order) => {
  expect(compareAppVersionOrder(left, right)).toBe(order)
  expect(compareAppVersionOrder(right, left)).toBe(0 - order)
})
