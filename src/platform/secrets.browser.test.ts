import { expect, onTestFinished, test, vi } from 'vitest'
import { BrowserSecrets } from './secrets'

test('windows that start together for the first time agree on one key', async () => {
  const [one, other] = [new BrowserSecrets(), new BrowserSecrets()]
  await Promise.all([one.set('a', 'first'), other.set('b', 'second')])

  const later = new BrowserSecrets()
  expect(await later.get('a')).toBe('first')
  expect(await later.get('b')).toBe('second')
})

test('a secret lasts as long as the page where the device is full', async () => {
  const secrets = new BrowserSecrets()
  await secrets.set('token', 'old')
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  onTestFinished(() => full.mockRestore())
  await secrets.set('token', 'new')
  expect(await secrets.get('token')).toBe('new')
  await secrets.remove('token')
  expect(await secrets.get('token')).toBeUndefined()
})
