import { expect, test, vi } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { preferences } from '@/platform/preferences'
import { chatAppearanceProvider } from './chatAppearanceProvider'

const white = String(0xffffffff)
const red = String(0xffff0000)

test.each<[string, Record<string, number | string[]>, string, object]>([
  ['nothing chosen', {}, 'ann', { outgoing: '#8de0c7', incoming: '#ffffff', fontSize: 14 }],
  [
    'a choice for all',
    { bubble_incoming_color: 0xffff0000, msg_font_size_v2: 30 },
    'ann',
    { outgoing: '#8de0c7', incoming: '#ff0000', fontSize: 30 },
  ],
  [
    'a choice for this group',
    { 'room_bubbles:ann:hikers': [red, white], 'room_fontSize_v2:ann:hikers': 30 },
    'ann',
    { outgoing: '#ff0000', incoming: '#ffffff', fontSize: 24 },
  ],
  [
    'the choice of another account',
    { 'room_bubbles:ann:hikers': [red, white], 'room_fontSize_v2:ann:hikers': 20 },
    'ben',
    { outgoing: '#8de0c7', incoming: '#ffffff', fontSize: 14 },
  ],
  [
    'a spoilt choice',
    { 'room_bubbles:ann:hikers': [red] },
    'ann',
    { outgoing: '#8de0c7', incoming: '#ffffff', fontSize: 14 },
  ],
])('a group looks like %s', async (_, stored, account, look) => {
  for (const key of await preferences.keys()) await preferences.remove(key)
  for (const [key, value] of Object.entries(stored)) await preferences.set(key, value)
  const container = createContainer()
  const room = chatAppearanceProvider({ account, chat: 'hikers' })
  container.listen(room, () => {})
  await vi.waitFor(() => {
    const { bubbles, fontSize } = container.read(room)
    expect({ ...bubbles, fontSize }).toEqual(look)
  })
})
