import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { type Preference, preferences } from '@/platform/preferences'
import { backgroundGradients, gradientBackground, solidBackground } from './ChatBackground'
import { chatBackgroundProvider } from './chatBackgroundProvider'
import { roomBackgroundProvider } from './roomBackgroundProvider'

beforeEach(async () => {
  for (const key of await preferences.keys()) await preferences.remove(key)
})

/** The choice as a client finds it that has just started. */
async function start(
  provider: typeof chatBackgroundProvider | ReturnType<typeof roomBackgroundProvider>,
) {
  const container = createContainer()
  onTestFinished(() => container.dispose())
  const choice = container.notifier(provider)
  await choice.loaded
  return choice
}

const room = { account: 'ann', chat: 'c1' }

test.each([
  ['every conversation', chatBackgroundProvider],
  ['one conversation', roomBackgroundProvider(room)],
])('the background chosen for %s is there again after a restart', async (_, provider) => {
  for (const background of [solidBackground('#dfe7eb80'), gradientBackground(5)]) {
    expect(await (await start(provider)).choose(background)).toBe(true)
    expect((await start(provider)).state).toEqual(background)
  }
})

test.each<[Record<string, Preference>, number]>([
  [{ chat_bg_type: 'gradient', chat_bg_gradient_index: 30 }, 23],
  [{ chat_bg_type: 'gradient', chat_bg_gradient_index: -4 }, 0],
  [{ chat_bg_type: 'stripes' }, 0],
])('%o gives the gradient %i', async (stored, index) => {
  for (const [key, value] of Object.entries(stored)) await preferences.set(key, value)
  const { state } = await start(chatBackgroundProvider)
  expect(state?.gradient).toEqual(backgroundGradients[index])
})

test('a conversation has its background for one account, until it is dropped', async () => {
  const chosen = await start(roomBackgroundProvider(room))
  await chosen.choose(solidBackground('#112233'))
  expect((await start(roomBackgroundProvider({ ...room, account: 'ben' }))).state).toBeUndefined()

  expect(await chosen.choose(undefined)).toBe(true)
  expect((await start(roomBackgroundProvider(room))).state).toBeUndefined()
})

test('nobody signed in can give a conversation a background', async () => {
  const choice = await start(roomBackgroundProvider({ ...room, account: '' }))
  expect(await choice.choose(solidBackground('#112233'))).toBe(false)
})
