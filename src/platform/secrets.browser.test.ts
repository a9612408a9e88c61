import { expect, test } from 'vitest'
import { keyValueStore } from './KeyValueStore'
import { BrowserSecrets } from './secrets'

test('windows that start together for the first time agree on one key', async () => {
  await keyValueStore('secrets').remove('key')
  const [one, other] = [new BrowserSecrets(), new BrowserSecrets()]
  await Promise.all([one.set('a', 'first'), other.set('b', 'second')])

  const later = new BrowserSecrets()
  expect(await later.get('a')).toBe('first')
  expect(await later.get('b')).toBe('second')
})
