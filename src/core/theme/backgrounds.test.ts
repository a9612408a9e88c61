import { expect, onTestFinished, test, vi } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { type Preference, preferences } from '@/platform/preferences'
import { backgroundGradients, type ChatBackground, defaultChatBackground } from './ChatBackground'
import { chatBackgroundProvider } from './chatBackgroundProvider'
import { roomBackgroundProvider, saveRoomBackground } from './roomBackgroundProvider'

function newContainer() {
  const container = createContainer()
  onTestFinished(() => container.dispose())
  return container
}

async function restart(): Promise<ChatBackground> {
  const container = newContainer()
  container.read(chatBackgroundProvider)
  await vi.waitFor(() => expect(container.read(chatBackgroundProvider).isCustom).toBe(true))
  return container.read(chatBackgroundProvider)
}

test('the chosen background is there again after a restart', async () => {
  const chosen = newContainer().notifier(chatBackgroundProvider)
  await chosen.setSolidColor('#dfe7eb')
  expect(await restart()).toEqual({ type: 'solid', color: '#dfe7eb', isCustom: true })
  await chosen.setGradient(5)
  expect(await restart()).toMatchObject({ type: 'gradient', gradient: backgroundGradients[5] })
})

test.each<[Record<string, Preference>, number]>([
  [{ chat_bg_type: 'gradient', chat_bg_gradient_index: 30 }, 23],
  [{ chat_bg_type: 'gradient', chat_bg_gradient_index: -4 }, 0],
  [{ chat_bg_type: 'stripes' }, 0],
])('%o gives the gradient %i', async (stored, index) => {
  for (const key of await preferences.keys()) await preferences.remove(key)
  for (const [key, value] of Object.entries(stored)) await preferences.set(key, value)
  expect((await restart()).gradient).toEqual(backgroundGradients[index])
})

const room = { account: 'ann', chat: 'c1' }
const stored = (of = room) => {
  const container = newContainer()
  container.read(roomBackgroundProvider(of))
  return container.notifier(roomBackgroundProvider(of)).future
}

test('a conversation keeps a background of its own, for one account', async () => {
  const colors: ChatBackground = { type: 'solid', color: '#11223380', isCustom: true }
  expect(await saveRoomBackground(room, colors)).toBe(true)
  expect(await stored()).toEqual(colors)
  expect(await stored({ ...room, account: 'ben' })).toBeUndefined()

  expect(await saveRoomBackground(room, undefined)).toBe(true)
  expect(await stored()).toBeUndefined()
})

test('what is no colour is neither kept nor read', async () => {
  const single: ChatBackground = { type: 'gradient', gradient: ['#112233'], isCustom: true }
  expect(await saveRoomBackground(room, single)).toBe(false)
  expect(await saveRoomBackground(room, defaultChatBackground)).toBe(false)
  expect(await saveRoomBackground({ ...room, account: '' }, undefined)).toBe(false)

  await preferences.set('room_background:ann:c1', ['4279312947', 'red'])
  expect(await stored()).toEqual({ type: 'solid', color: '#112233', isCustom: true })
})
