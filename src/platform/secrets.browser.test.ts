import { expect, test } from 'vitest'
import { BrowserSecrets } from './secrets'

test('windows that start together for the first time agree on one key', async () => {
  const [one, other] = [new BrowserSecrets(), new BrowserSecrets()]
  await Promise.all([one.set('a', 'first'), other.set('b', 'second')])

  const later = new BrowserSecrets()
  expect(await later.get('a')).toBe('first')
  expect(await later.get('b')).toBe('second')
})
