import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Fields, type JsonObject } from '@/core/utils/json'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { activeDesktopIds } from './activeDesktopIds'
import { DesktopSessionsController } from './DesktopSessionsController'
import { eachDeviceOnce, readDevice } from './DeviceInfo'

const device = (id: string, type: string, more: JsonObject = {}) => ({
  device_id: id,
  device_type: type,
  has_active_session: true,
  last_active: '2026-12-30T10:00:00Z',
  ...more,
})
const read = (list: readonly JsonObject[]) => list.map((entry) => readDevice(new Fields(entry)))
const ids = (devices: Iterable<{ deviceId: string }> = []) =>
  [...devices].map(({ deviceId }) => deviceId)

const phone = device('phone', 'android', { is_current: true })
const mac = device('mac', 'MacOS')
const pc = device('pc', 'PC')

let list: readonly JsonObject[]
let get: ReturnType<typeof vi.fn>
let answer: ApiResponse
let sessions: DesktopSessionsController

beforeEach(() => {
  vi.useFakeTimers()
  list = [phone, mac]
  answer = { code: 0, message: '' }
  get = vi.fn(async (_path, { read }) => ({ code: 0, message: '', data: read({ devices: list }) }))
  const api = { get, delete: async () => answer, post: async () => answer } as never
  sessions = new DesktopSessionsController({ api, ownId: async () => 'phone' })
})
afterEach(() => {
  sessions.dispose()
  vi.useRealTimers()
})

test('counts other computers with a session', () => {
  const devices = [
    device('a', 'Windows'),
    device('b', 'PC'),
    device('c', 'android'),
    device('d', 'linux', { is_current: true }),
    device('e', 'web', { has_active_session: false }),
  ]
  expect([...activeDesktopIds(read(devices))]).toEqual(['a', 'b'])
})

test('each device stands there once, this one first, then the one in use last', () => {
  const devices = [
    device('a', 'web', { id: 1 }),
    device(' a ', 'web', { id: 2, ip: 'newer' }),
    device(' ', 'web'),
    device('b', 'web', { last_active: '2026-12-31T10:00:00Z' }),
    device('c', 'web', { last_active: '2026-12-31T10:00:00Z', ip: 'older' }),
    device('c', 'web', { last_active: '2025-12-31T10:00:00Z', is_current: true }),
  ]
  const shown = eachDeviceOnce(read(devices))
  expect(shown.map(({ deviceId, ip }) => deviceId + ip)).toEqual(['c', 'b', 'anewer'])
})

test('nothing is known after a failed load, and what was known stays', async () => {
  get.mockResolvedValueOnce({ code: 500, message: 'Busy' })
  await sessions.refresh()
  expect(sessions.state).toEqual({ status: 'failed', error: 'Busy' })
  await sessions.refresh()
  get.mockResolvedValueOnce({ code: -1, message: 'Offline' })
  await sessions.refresh()
  expect(ids(sessions.state.value)).toEqual(['phone', 'mac'])
})

test('who asks while a list is on its way gets the next one', async () => {
  const first = sessions.refresh()
  list = [phone, mac, pc]
  const later = [sessions.refresh(), sessions.refresh()]
  await Promise.all([first, ...later])
  expect(get).toHaveBeenCalledTimes(2)
  expect(ids(sessions.state.value)).toEqual(['phone', 'mac', 'pc'])
})

test.each([
  ['until it shows', 2_000, 3],
  ['for a while', 60_000, 5],
])('a computer that was let in is looked for %s', async (_, arrival, looks) => {
  await sessions.refresh()
  get.mockClear()
  sessions.approved()
  await vi.advanceTimersByTimeAsync(arrival)
  list = [phone, mac, pc]
  await vi.advanceTimersByTimeAsync(60_000)
  expect(get).toHaveBeenCalledTimes(looks)
})

test('a device that was signed out does not come back with an older list', async () => {
  await sessions.refresh()
  const late = sessions.refresh()
  const [, other] = sessions.state.value ?? []
  await sessions.end(other!)
  await late
  expect(ids(sessions.state.value)).toEqual(['phone'])
})

test.each([
  ['failed', [phone, mac], -1],
  ['worked, and only the answer was lost', [phone], 0],
])('whether all others were signed out is looked up: it %s', async (_, then, code) => {
  await sessions.refresh()
  list = then
  answer = { code: -1, message: 'Offline' }
  expect((await sessions.endOthers()).code).toBe(code)
  expect(ids(sessions.state.value)).toEqual(then.map((left) => left.device_id))
})
