import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { preferences } from '@/platform/preferences'
import { createContainer } from './Container'
import { stateProvider } from './provider'
import { aNumber, aSwitch, oneOf, someOf, storedFamily, storedProvider } from './storedProvider'

const sizes = storedProvider(aNumber('size', 14))
const account = stateProvider(() => 'ann')
const names = storedFamily((ref, chat: string) => aSwitch(`${ref.watch(account)}.${chat}`, true))

afterEach(async () => {
  vi.restoreAllMocks()
  for (const key of await preferences.keys()) await preferences.remove(key)
})

function start() {
  const container = createContainer()
  onTestFinished(() => container.dispose())
  return container
}

test('a choice counts at once, and after a restart', async () => {
  const size = start().notifier(sizes)
  void size.choose(18)
  expect(size.state).toBe(18)
  const restarted = start().notifier(sizes)
  await restarted.loaded
  expect(restarted.state).toBe(18)
})

test('what is chosen while the stored choice is read, counts', async () => {
  await preferences.set('size', 20)
  const size = start().notifier(sizes)
  void size.choose(14)
  await size.loaded
  expect([size.state, await preferences.number('size')]).toEqual([14, 14])
})

test('what grows out of the stored value waits for it', async () => {
  await preferences.set('size', 20)
  const size = start().notifier(sizes)
  await Promise.all([size.change((old) => old + 1), size.change((old) => old + 1)])
  expect(await preferences.number('size')).toBe(22)
})

test('what the device has no room for is taken back, also after several quick choices', async () => {
  await preferences.set('size', 20)
  const size = start().notifier(sizes)
  await size.loaded
  vi.spyOn(preferences, 'set').mockRejectedValue(new Error('No room left'))
  const answers = await Promise.all([size.choose(12), size.choose(16), size.choose(24)])
  expect([answers.at(-1), size.state]).toEqual([false, 20])
})

test('each account has its own choice', async () => {
  const container = start()
  const shown = names('hikers')
  container.listen(shown, () => {})
  await container.notifier(shown).choose(false)
  container.notifier(account).set('ben')
  await container.notifier(shown).loaded
  expect(container.read(shown)).toBe(true)
  container.notifier(account).set('ann')
  await container.notifier(shown).loaded
  expect(container.read(shown)).toBe(false)
})

test('names that are not known any more do not count', async () => {
  await preferences.set('theme', 'sepia')
  await preferences.set('pins', ['b', 'moon', 'a'])
  const container = start()
  const theme = container.notifier(storedProvider(oneOf('theme', ['system', 'dark'])))
  const pins = container.notifier(storedProvider(someOf('pins', ['a', 'b'])))
  await Promise.all([theme.loaded, pins.loaded])
  expect([theme.state, pins.state]).toEqual(['system', ['b', 'a']])
})
