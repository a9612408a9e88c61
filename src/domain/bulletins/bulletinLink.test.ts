import { expect, test } from 'vitest'
import { bulletinLink } from './bulletinLink'

test.each([
  [' https://example.com/a?b=1 ', 'https://example.com/a?b=1'],
  ['example.com', undefined],
  ['javascript:alert(1)', undefined],
  ['https://bank.com@example.com/', undefined],
  ['https:///path', undefined],
  [7, undefined],
])('%s leads to %s', (value, address) => {
  expect(bulletinLink(value)?.href).toBe(address)
})
